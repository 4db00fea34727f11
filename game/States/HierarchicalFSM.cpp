#include "game/States/HierarchicalFSM.h"

#include "game/Common/Utils.h"
#include "game/Saving/SaveHolder.h"

REGISTER(StateTransition)
REGISTER(StateBehaviour)
REGISTER(StateBehaviourAction)
REGISTER(StateBehaviourProcessor)
REGISTER(ConstructedStateBehaviour, StateBehaviour)
REGISTER(HFSM::State)
REGISTER(HFSM::HierarchicalFSM)

// ---- pieces ----

void StateTransition::Check(ContentCheck& check) const { check.Needs(TargetState, "TargetState"); }

void ConstructedStateBehaviour::Initialize(std::shared_ptr<Blackboard> memory) {
    StateBehaviour::Initialize(memory);
    for (const Ref<StateBehaviourAction>& action : enterActions) action->Initialize(memory);
    for (const Ref<StateBehaviourAction>& action : exitActions) action->Initialize(memory);
    for (const Ref<StateBehaviourProcessor>& processor : processors) processor->Initialize(memory);
}
void ConstructedStateBehaviour::OnStateEnter() {
    for (const Ref<StateBehaviourAction>& action : enterActions) action->Execute();
}
void ConstructedStateBehaviour::OnStateExit() {
    for (const Ref<StateBehaviourAction>& action : exitActions) action->Execute();
}
void ConstructedStateBehaviour::OnStateTick(float deltaTime) {
    for (const Ref<StateBehaviourProcessor>& processor : processors) processor->Tick(deltaTime);
}

namespace HFSM {

static std::vector<Ref<State>> StatesBelow(const Entity& parent) {
    std::vector<Ref<State>> found;
    for (const Entity* child : parent.Children())
        if (const Ref<State> state = child->Get<State>()) found.push_back(state);
    return found;
}

// ---- one state ----

void State::Initialize(HierarchicalFSM& owner, Ref<State> parent) {
    machine = &owner;
    superState = parent;
    subStates = StatesBelow(GetEntity());
    for (const Ref<State>& step : subStates) step->Initialize(owner, this);
    for (const Ref<StateBehaviour>& behaviour : behaviours) behaviour->Initialize(owner.Blackboard());
    GetEntity().SetActive(false);
}

void State::Enter() {
    MyDebug::Log("[HFSM] State Enter: " + Name(), this);
    GetEntity().SetActive(true);
    Ref<State> first;
    for (const Ref<State>& step : subStates)
        if (!first && step->isDefaultState) first = step;
    ChangeSubState(first);
    for (const Ref<StateBehaviour>& behaviour : behaviours) behaviour->OnStateEnter();
    isEntered = true;
}

void State::Exit() {
    MyDebug::Log("[HFSM] State Exit: " + Name(), this);
    isEntered = false;
    ChangeSubState(nullptr);
    GetEntity().SetActive(false);
    for (const Ref<StateTransition>& transition : transitions) transition->SetValid(false);
    for (const Ref<StateBehaviour>& behaviour : behaviours) behaviour->OnStateExit();
}

void State::ChangeSubState(Ref<State> newState) {
    if (currentSubState) currentSubState->Exit();
    currentSubState = newState;
    if (newState) newState->Enter();
}

bool State::TryTransition() {
    for (const Ref<StateTransition>& transition : transitions) {
        if (!transition->IsValid()) continue;
        const Ref<State> target = transition->TargetState;
        if (target->isSubState && superState)
            superState->ChangeSubState(target);
        else
            machine->ChangeRootState(target);
        return true;
    }
    return false;
}

void State::Tick(float deltaTime) {
    if (TryTransition()) return;
    if (currentSubState) currentSubState->Tick(deltaTime);
    for (size_t i = 0; i < behaviours.size() && isEntered; ++i) behaviours[i]->OnStateTick(deltaTime);
}

// ---- the machine ----

Routine HierarchicalFSM::InitializeAsync() {
    states = StatesBelow(*statesRoot);
    for (const Ref<State>& state : states) state->Initialize(*this, nullptr);
    if (!TryLoad()) ChangeRootState(defaultState);
    isInitialized = true;
    co_return;
}

Ref<State> HierarchicalFSM::FindRootState(const std::string& name) const {
    for (const Ref<State>& state : states)
        if (state->Name() == name) return state;
    return nullptr;
}

bool HierarchicalFSM::TryLoad() {
    const auto saves = SaveHolder::SaveService();
    if (!saves->HasKey(saveKey + "_started")) return false;
    blackboard->Load(saveKey + "_blackboard");
    const std::string name = saves->GetString(saveKey + "_state", "");
    MyDebug::Log("[BirthOfPet] Loaded state: " + name, this);
    const Ref<State> saved = FindRootState(name);
    if (saved) ChangeRootState(saved);
    return bool(saved);
}

void HierarchicalFSM::ChangeRootState(Ref<State> newState) {
    if (currentState) currentState->Exit();
    currentState = newState;
    if (newState) newState->Enter();
    Save();
}

void HierarchicalFSM::ChangeRootState(const std::string& stateName) {
    if (const Ref<State> named = FindRootState(stateName)) ChangeRootState(named);
}

void HierarchicalFSM::Save() {
    const auto saves = SaveHolder::SaveService();
    blackboard->Save(saveKey + "_blackboard");
    saves->SetString(saveKey + "_state", Chapter());
    saves->SetInt(saveKey + "_started", 1);
    saves->Save();
}

void HierarchicalFSM::Check(ContentCheck& check) const {
    check.Needs(defaultState, "defaultState");
    check.Needs(statesRoot, "statesRoot");
    check.That(!saveKey.empty(), "saveKey is missing");
}

}  // namespace HFSM
