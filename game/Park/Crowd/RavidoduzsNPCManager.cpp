#include "game/Park/Crowd/RavidoduzsNPCManager.h"

#include "game/Common/CollectionExtensions.h"
#include "game/Common/Utils.h"
#include "game/Events/Events.h"
#include "game/Events/GameEvents.h"

using Corvale::Utils::CollectionExtensions;

REGISTER(RavidoduzsNPCManager)

void RavidoduzsNPCManager::Initialize() {
    if (nameSource) nameSource->Init();
    SpawnAll();
    StartCirculation();
    StartGrouping();
    StartRoutine(Despawn());
    StartRoutine(Likes());
    Events<RavidoduzsEvents>::AddListener(RavidoduzsEvents::DontMove, this, &RavidoduzsNPCManager::OnRavidoduzDontMove);
    Events<RavidoduzsEvents>::AddListener(RavidoduzsEvents::Like, this, &RavidoduzsNPCManager::OnRavidoduzLike);
}

void RavidoduzsNPCManager::OnDestroyed() {
    Events<RavidoduzsEvents>::RemoveListener(RavidoduzsEvents::DontMove, this,
                                             &RavidoduzsNPCManager::OnRavidoduzDontMove);
    Events<RavidoduzsEvents>::RemoveListener(RavidoduzsEvents::Like, this, &RavidoduzsNPCManager::OnRavidoduzLike);
    for (const Ref<RavidoduzNPC>& npc : spawnedNPCs)
        if (npc) Destroy(npc->EntityRef());
    spawnedNPCs.clear();
}

void RavidoduzsNPCManager::OnFrame() {
    circulation.Tick(Time::Delta());
    justLiked.Tick(Time::Delta());
    groups.Tick(Time::Delta());
}

// ---- who comes ----

void RavidoduzsNPCManager::SpawnAll() {
    std::vector<Ref<Entity>> places = spawnPoints;
    Utils::Shuffle(places);
    for (int i = 0; i < numNPCs && i < int(places.size()) && npcTemplate; ++i) {
        const Ref<RavidoduzNPC> npc = CloneOf(npcTemplate, EntityRef());
        npc->GetEntity().SetPlace(places[size_t(i)]->Position(), places[size_t(i)]->Rotation());
        if (!outfits.empty())
            if (const Ref<ModelRenderer> body = npc->Get<ModelRenderer>())
                body->SetCoat(outfits[size_t(i) % outfits.size()]);
        Log::Info(npc.Get(), Format("Spawn at {0}", npc->GetEntity().Position()));
        npc->Init();
        RandomizeCharacter(npc);
        spawnedNPCs.push_back(npc);
        SetInitialState(npc);
        if (npc->emoji && player) npc->emoji->emojiTarget = player->EntityRef();
    }
    if (player) player->OnPlayEmoji.Add(this, &RavidoduzsNPCManager::OnPlayEmoji);
}

void RavidoduzsNPCManager::RandomizeCharacter(const Ref<RavidoduzNPC>& npc) {
    if (nameSource) npc->GetEntity().name = nameSource->GetNextRandomName();
    npc->nameInd = nicknames.Draw(npc->nameInd);
    npc->SetInteractableName("qr_nicknames/ravidoduz_name" + std::to_string(npc->nameInd));
    npc->numLikes = GenerateNumLikes(initialLikesSettings);
    if (npc->emoji) npc->emoji->emojiAnimations = npcEmojies;
}

void RavidoduzsNPCManager::SetInitialState(const Ref<RavidoduzNPC>& npc) {
    const float drawn = Random::Value();
    if (drawn < 0.1f) npc->Jump();
    if (drawn >= 0.7f && npc->idle) npc->idle->ForceSet();
}

// ---- those far away turn up again ----

void RavidoduzsNPCManager::StartCirculation() {
    circulationRoutine.Stop();
    circulationRoutine = StartRoutine(Circulate());
}
void RavidoduzsNPCManager::StopCirculation() { circulationRoutine.Stop(); }

Routine RavidoduzsNPCManager::Circulate() {
    AWAIT(Seconds(1));
    Stopwatch slice;
    for (;;) {
        distant.clear();
        distant.reserve(spawnedNPCs.size());
        int nearby = 0;
        for (size_t i = 0; i < spawnedNPCs.size(); ++i) {
            if (IsTimeUp(slice)) co_await NextFrame();
            slice.Restart();
            const Ref<RavidoduzNPC> npc = spawnedNPCs[i];
            if (!npc || !player || circulation.WasCirculated(npc.Get()->Id())) continue;
            if (glm::distance(npc->GetEntity().Position(), player->GetEntity().Position()) < Circulation::NEARBY)
                ++nearby;
            else
                distant.push_back(npc);
        }
        if (nearby > numNPCs / 3) distant.clear();
        for (size_t i = 0; i < distant.size(); ++i) {
            if (IsTimeUp(slice)) co_await NextFrame();
            slice.Restart();
            if (distant[i]) CirculateOne(distant[i]);
        }
        co_await NextFrame();
    }
}

void RavidoduzsNPCManager::CirculateOne(const Ref<RavidoduzNPC>& npc) {
    if (!player || !playerCamera || (npc->social && npc->social->Busy())) return;
    Entity& body = npc->GetEntity();
    if (!Circulation::IsOutOfSight(playerCamera->Position(), playerCamera->Forward(), body.Position())) return;
    const Vec3 wanted = Circulation::PlaceNear(player->GetEntity().Position(), body.Position());
    Vec3 place;
    if (!VisitorWay::Ground(wanted, place) || !circulation.CanBeTeleportTo(wanted)) return;
    npc->FreePoint();
    npc->PutAt(place, body.Rotation());
    npc->FindWayAnew();
    circulation.Add(npc.Get()->Id(), wanted);
}

// ---- groups ----

void RavidoduzsNPCManager::StartGrouping() {
    groupingRoutine.Stop();
    groupingRoutine = StartRoutine(Group());
}

void RavidoduzsNPCManager::StopGrouping() {
    groupingRoutine.Stop();
    groups.DissolveAll();
}

Routine RavidoduzsNPCManager::Group() {
    for (;;) {
        AWAIT(Seconds(Random::Range(5.0f, 10.0f)));
        RavidoduzsGroup::Members shuffled(spawnedNPCs.begin(), spawnedNPCs.end());
        Utils::Shuffle(shuffled);
        if (Random::Value() < 0.25f)
            JoinStep(shuffled);
        else
            CreateStep(std::move(shuffled));
        co_await NextFrame();
    }
}

void RavidoduzsNPCManager::JoinStep(const RavidoduzsGroup::Members& shuffled) {
    if (groups.Formed().empty() || Random::Value() > 0.3f) return;
    if (const auto* const free =
            FindFirst(shuffled, [&](const Ref<Ravidoduz>& one) { return one && !groups.IsGrouped(one); }))
        groups.AppendToGroup(CollectionExtensions::GetRandom(groups.Formed()), *free);
}

void RavidoduzsNPCManager::CreateStep(RavidoduzsGroup::Members shuffled) {
    if (Random::Value() > 0.7f && !groups.Formed().empty())
        groups.ChangeLeader(CollectionExtensions::GetRandom(groups.Formed()), player);
    const size_t size = size_t(std::max(Random::Range(2, numNPCs / 2), 0));
    if (shuffled.size() > size) shuffled.resize(size);
    if (Random::Value() < 0.5f && player) shuffled.insert(shuffled.begin(), player);
    groups.CreateGroup(std::move(shuffled), Random::Range(30.0f, 90.0f));
}

// ---- who goes, and comes back as somebody else ----

Ref<RavidoduzNPC> RavidoduzsNPCManager::FindIdler() const {
    const auto* const found = FindFirst(spawnedNPCs, [](const Ref<RavidoduzNPC>& npc) {
        return npc && npc->stupid && npc->emoji && npc->currentBehaviour == npc->stupid;
    });
    return found ? *found : nullptr;
}

/// Whether the visitor was called to a race, to a ride or to like somebody while it waved goodbye. Then it must stay.
static bool IsTaken(const RavidoduzNPC& npc) {
    return (npc.race && npc.race->IsValid()) || (npc.social && npc.social->Busy()) || (npc.like && npc.like->IsValid());
}

Routine RavidoduzsNPCManager::Despawn() {
    AWAIT(Seconds(Random::Range(5.0f, 35.0f)));
    for (;;) {
        Ref<RavidoduzNPC> npc;
        while (!npc) {
            npc = FindIdler();
            co_await NextFrame();
        }
        if (!npc || !despawnAnimation) continue;
        npc->emoji->emojiAnimations.assign(1, despawnAnimation);
        npc->emoji->duration = despawnAnimation->length;
        npc->emoji->Arm(0);
        AWAIT(Seconds(despawnAnimation->length));
        // The emoji lasts longer, because the visitor first turns to the player.
        while (npc && npc->emoji->running) co_await NextFrame();
        if (npc && IsTaken(*npc)) {
            npc->emoji->emojiAnimations = npcEmojies;
        } else if (npc && !spawnPoints.empty()) {
            npc->PutAt(CollectionExtensions::GetRandom(spawnPoints));
            npc->FindWayAnew();
            RandomizeCharacter(npc);
            npc->stupid->ForceActivate();
        }
        co_await NextFrame();
        AWAIT(Seconds(Random::Range(25.0f, 35.0f)));
    }
}

// ---- likes ----

bool RavidoduzsNPCManager::Qualifies(const char* check, const Ref<RavidoduzNPC>& npc) const {
    const bool result = npc && npc->StandsAbout();
    if (log && npc)
        Log::Info(npc.Get(), std::string(check) + " " + Log::NameOf(npc.Get()) + (result ? " True " : " False ") +
                                 Log::NameOf(npc->currentBehaviour.Get()));
    return result;
}

Routine RavidoduzsNPCManager::Likes() {
    constexpr float NEIGHBOURS = 5;  // metres
    Stopwatch slice;
    for (;;) {
        pairs.clear();
        for (size_t i = 0; i < spawnedNPCs.size(); ++i) {
            if (IsTimeUp(slice)) {
                co_await NextFrame();
                slice.Restart();
            }
            const Ref<RavidoduzNPC> q1 = spawnedNPCs[i];
            if (!q1 || justLiked.Has(q1.Get()->Id()) || !Qualifies("Check1", q1)) continue;
            for (size_t j = i + 1; j < spawnedNPCs.size(); ++j) {
                if (IsTimeUp(slice)) {
                    co_await NextFrame();
                    slice.Restart();
                }
                const Ref<RavidoduzNPC> q2 = spawnedNPCs[j];
                if (!q1 || !Qualifies("Check2", q2)) continue;
                const float distance = glm::distance(q1->GetEntity().Position(), q2->GetEntity().Position());
                if (distance <= NEIGHBOURS)
                    pairs.emplace_back(i, j);
                else if (log)
                    Log::Info(q1.Get(), "Skip " + Log::NameOf(q1.Get()) + " " + Log::NameOf(q2.Get()) + " " +
                                            std::to_string(distance));
            }
        }
        if (log) Log::Info("Pairs " + std::to_string(pairs.size()));
        bool wasActive = false;
        for (const auto& [i, j] : pairs) {
            if (Random::Value() > 0.5f || !spawnedNPCs[i] || !spawnedNPCs[j]) continue;
            LikeEachOther(spawnedNPCs[i], spawnedNPCs[j]);
            wasActive = true;
        }
        if (wasActive) AWAIT(Seconds(5));
        co_await NextFrame();
    }
}

void RavidoduzsNPCManager::LikeEachOther(const Ref<RavidoduzNPC>& q1, const Ref<RavidoduzNPC>& q2) {
    Log::Info(q1.Get(), "[Likes] Like " + Log::NameOf(q1.Get()) + " " + Log::NameOf(q2.Get()));
    const bool isFresh = !justLiked.Has(q1.Get()->Id());
    if (isFresh && Random::Value() < 0.2f)
        MakeLike(q1, player);
    else if (isFresh && Random::Value() < 0.5f)
        MakeLike(q1, q2);
    else if (!justLiked.Has(q2.Get()->Id()))
        MakeLike(q2, q1);
}

void RavidoduzsNPCManager::MakeLike(const Ref<RavidoduzNPC>& who, const Ref<Ravidoduz>& whom) {
    if (who->like) who->like->target = whom;
    justLiked.Start(who.Get()->Id());
}

void RavidoduzsNPCManager::OnRavidoduzLike(Ref<Ravidoduz> from, Ref<Ravidoduz> to) {
    Log::Info(from.Get(), "Liked " + Log::NameOf(from.Get()) + " " + Log::NameOf(to.Get()));
    const Ref<RavidoduzNPC> liked = dynamic_cast<RavidoduzNPC*>(to.Get());
    if (!liked || !liked->like || justLiked.Has(liked.Get()->Id()) || Random::Value() >= 0.999f) return;
    Log::Info(liked->like->target.Get(), "Target " + Log::NameOf(liked->like->target.Get()));
    if (!liked->like->target) liked->like->target = from;
}

void RavidoduzsNPCManager::OnPlayEmoji(Ref<Ravidoduz> character) {
    constexpr float CONTAGIOUS = 7;  // metres
    for (const Ref<RavidoduzNPC>& npc : spawnedNPCs) {
        if (!npc || glm::distance(npc->GetEntity().Position(), character->GetEntity().Position()) >= CONTAGIOUS)
            continue;
        if (npc->like && Random::Value() < 0.75f) npc->like->target = character;
        if (npc->emoji && Random::Value() < 0.75f) npc->emoji->Arm(Random::Range(1.0f, 3.0f));
    }
}
