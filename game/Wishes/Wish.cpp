#include "game/Wishes/Wish.h"

#include "game/Events/Events.h"
#include "game/Events/GameEvents.h"
#include "game/Saving/SaveHolder.h"
#include "game/Wishes/WishBehaviour.h"
#include "game/Wishes/WishHistory.h"

void Wish::SetupWish(Wish& instance) {
    if (!Prototype) Prototype = this;
    CopyFields(*this, instance);
    instance.Prototype = this;
    instance.Behaviour = static_cast<WishBehaviour*>(instance.GetEntity().Add(*wishBehaviour->Class()).Get());
    instance.Behaviour->wish = &instance;
    wishBehaviour->SetupWish(*instance.Behaviour);
}

bool Wish::IsAllowed() const { return wishBehaviour->IsAllowed(); }
bool Wish::IsRewardWishNow() const { return isForRewardWish && wishBehaviour->IsRewardWishNow(); }
const std::string& Wish::WishAnalyticsName() const { return wishBehaviour->wishAnalyticsName; }
void Wish::SetData(const std::string&, const std::string&, const std::string&, const std::string&, int val) {
    Log::Error(this, "Set score " + std::to_string(val) + " " + Describe());
    wishBehaviour->score = val;
}

float Wish::Weight() const {
    const auto save = SaveHolder::SaveService();
    return save ? save->GetFloat(WeightKey(), defaultWeight) : defaultWeight;
}
void Wish::SetWeight(float weight) {
    if (const auto save = SaveHolder::SaveService()) save->SetFloat(WeightKey(), Clamp01(weight));
}

void Wish::Run() {
    Behaviour->OnActivated.Add(this, &Wish::OnBehaviourActivated);
    Behaviour->OnSatisfied.Add(this, &Wish::OnBehaviourSatisfied);
    Behaviour->OnDone.Add(this, &Wish::OnBehaviourDone);
    Behaviour->Run(nullptr);
}

void Wish::OnDestroyed() { Destroy(Behaviour); }

void Wish::OnBehaviourActivated() { Events<WishEvents>::InvokeVerbose(WishEvents::OnWishActivated, Ref<Wish>(this)); }
void Wish::OnBehaviourSatisfied() { Events<WishEvents>::Invoke(WishEvents::OnWishSatisfied, Ref<Wish>(this)); }
void Wish::OnBehaviourDone() { Events<WishEvents>::Invoke(WishEvents::OnWishDone, Ref<Wish>(this)); }

void Wish::Check(ContentCheck& check) const {
    check.Needs(wishBehaviour, "wishBehaviour");
    check.That(!wishName.empty(), "wishName is missing: the kind's weight is saved under it");
    check.That(subtasks.size() < 2 || !wishBehaviour || !wishBehaviour->checker.empty(),
               "nobody ticks its steps: a checker is missing");
}

REGISTER(Wish)
REGISTER(WishHistory)
