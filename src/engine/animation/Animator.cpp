#include "engine/animation/Animator.h"

#include "engine/animation/Poser.h"
#include "engine/core/Guard.h"
#include "engine/core/Log.h"
#include "engine/scene/FieldReader.h"
#include "engine/scene/Transform.h"

#include <algorithm>

DESCRIBE(Animator)
{
    FIELDS(m_controller, m_speed)
    FIELD(m_bones).Optional();
    HOLDS(m_behaviours)
}
DESCRIBE(StateBehaviour) {}

Animator::Animator() = default;
Animator::~Animator() = default;

// ---- The controller

void Animator::SetController(Ptr<AnimatorController> controller)
{
    m_controller = std::move(controller);
    m_prepared = nullptr;
    m_changes++;
}

void Animator::SetBones(const Ref<Transform>& top)
{
    m_bones = top;
    m_poser = nullptr;
}

// Layers, parameters and behaviours as the controller has them. A default one may have got more since.
void Animator::PrepareNow()
{
    if (!m_controller) m_controller = AnimatorController::MakeDefault();
    if (m_prepared != m_controller) {
        m_prepared = m_controller;
        m_layers.clear();
        m_values.clear();
        m_used.clear();
        m_behaviours.clear();
        m_poser = nullptr;
        for (const Ptr<AnimatorLayer>& layer : m_controller->GetLayers())
            for (const Ptr<AnimatorState>& state : layer->states)
                for (const BehaviourSettings& settings : state->behaviours)
                    if (auto object = settings.Make(m_controller->GetName())) m_behaviours.push_back({state.get(), std::move(object)});
    }
    for (size_t i = m_layers.size(); i < m_controller->GetLayers().size(); i++)
        m_layers.push_back({.weight = m_controller->GetLayers()[i]->weight});
    for (size_t i = m_values.size(); i < m_controller->GetParameters().size(); i++)
        m_values.push_back(m_controller->GetParameters()[i].value);
}

double Animator::Get(std::string_view name, ParameterKind kind) const
{
    Prepare();
    int place = m_controller->FindParameter(name, kind);
    return place < 0 ? 0 : m_values[size_t(place)];
}

void Animator::Set(std::string_view name, ParameterKind kind, double value)
{
    Prepare();
    int place = m_controller->MakeParameter(name, kind);
    Prepare(); // a default controller has one more now
    if (place >= 0) m_values[size_t(place)] = value;
}

StateBehaviour* Animator::FindBehaviour(const ClassInfo& type)
{
    Prepare();
    for (const Behaviour& behaviour : m_behaviours)
        if (behaviour.object->GetClass().Is(type)) return behaviour.object.get();
    if (!m_controller->IsDefault() || type.IsAbstract()) return nullptr;
    m_behaviours.push_back({nullptr, std::shared_ptr<StateBehaviour>(static_cast<StateBehaviour*>(type.MakeObject()))});
    return m_behaviours.back().object.get();
}

// ---- Questions

const Animator::Layer* Animator::FindLayer(int layer) const
{
    Prepare();
    return layer >= 0 && layer < int(m_layers.size()) ? &m_layers[size_t(layer)] : nullptr;
}

int Animator::LayerCount() const
{
    Prepare();
    return int(m_layers.size());
}

void Animator::Play(std::string_view name, int layer, float normalizedTime)
{
    Prepare();
    const AnimatorState* state = m_controller->MakeState(layer, name);
    Prepare();
    if (!state) return LogWarning(GetObject().GetPath() + " has no animator state " + std::string(name));
    m_layers[size_t(layer)].next = state;
    m_layers[size_t(layer)].nextTime = normalizedTime;
}

const std::string& Animator::GetStateName(int number) const
{
    static const std::string none;
    const Layer* layer = FindLayer(number);
    if (!layer) return none;
    if (layer->next) return layer->next->name;
    if (layer->state) return layer->state->name;
    const auto& states = m_controller->GetLayers()[size_t(number)]->states;
    return states.empty() ? none : states[0]->name;
}

float Animator::GetNormalizedTime(int number) const
{
    const Layer* layer = FindLayer(number);
    if (!layer) return 0;
    return layer->next ? layer->nextTime : layer->time;
}

bool Animator::IsInTransition(int number) const
{
    const Layer* layer = FindLayer(number);
    return layer && layer->fade < 1;
}

List<Ptr<AnimationClip>> Animator::GetPlayingClips(int number) const
{
    List<Ptr<AnimationClip>> clips;
    const Layer* layer = FindLayer(number);
    if (!layer) return clips;
    for (const AnimatorState* state : {layer->next ? layer->next : layer->state, layer->fade < 1 ? layer->before : nullptr})
        if (state && state->clip) clips.Add(m_controller->GetClip(state->clip));
    return clips;
}

float Animator::GetClipLength(std::string_view name) const
{
    Prepare();
    for (const ClipReplacement& one : m_controller->GetReplacements()) {
        const Ptr<AnimationClip>& clip = one.replacement ? one.replacement : one.base;
        if (clip->GetName() == name) return clip->GetLength();
    }
    return 0;
}

float Animator::GetLayerWeight(int number) const
{
    const Layer* layer = FindLayer(number);
    return layer ? layer->weight : 0;
}

void Animator::SetLayerWeight(int layer, float weight)
{
    Prepare();
    m_controller->MakeState(layer, "Idle");
    if (FindLayer(layer)) m_layers[size_t(layer)].weight = weight;
}

float Animator::LengthOf(const AnimatorState& state) const
{
    return state.clip ? std::max(m_controller->GetClip(state.clip)->GetLength(), 0.001f) : 1;
}

// ---- Steps. A behaviour or clip event may switch the animator off, destroy it or give it another controller: then the
// step ends, and what is left to tell follows when it goes on.

void Animator::Step(float seconds)
{
    Prepare();
    Ptr<AnimatorController> controller = m_controller; // keeps the states
    uint32_t changes = m_changes;
    for (int layer = 0; layer < int(m_layers.size()) && GoesOn(changes); layer++) StepLayer(layer, seconds);
    if (m_changes == changes)
        for (size_t trigger : m_used) m_values[trigger] = 0; // only now, so that it counts for every layer
    m_used.clear();
    if (GoesOn(changes)) Pose();
}

void Animator::StepLayer(int number, float seconds)
{
    uint32_t changes = m_changes;
    Layer* layer = &m_layers[size_t(number)];
    if (layer->next) return Enter(number, *std::exchange(layer->next, nullptr), layer->nextTime);
    if (!layer->entered) {
        const auto& states = m_controller->GetLayers()[size_t(number)]->states;
        if (layer->state) Enter(number, *layer->state, layer->time);
        else if (!states.empty()) Enter(number, *states[0], 0);
        return;
    }

    const AnimatorState& state = *layer->state;
    float speed = m_speed * state.speed;
    if (!state.speedParameter.empty()) speed *= GetFloat(state.speedParameter);
    const float from = layer->time, to = AnimationClip::Advance(from, seconds * speed / LengthOf(state));
    layer->time = to;
    if (layer->fade < 1) {
        layer->fade = std::min(layer->fade + seconds / layer->fadeSeconds, 1.0f);
        layer->beforeTime += seconds * m_speed * layer->before->speed / LengthOf(*layer->before);
    }
    if (state.clip) m_controller->GetClip(state.clip)->CallEvents(GetObject(), from, to);
    if (!GoesOn(changes)) return;

    if (const AnimatorTransition* transition = TakeTransition(number)) {
        Enter(number, *m_controller->FindState(number, transition->to), 0, transition->seconds);
        if (state.isDefault && to >= 1 && GetLink()->alive) CallAfter(state.name);
    } else {
        CallBehaviours(&StateBehaviour::OnStateUpdate, number, state, to);
    }
}

void Animator::Enter(int number, const AnimatorState& state, float time, float fadeSeconds)
{
    uint32_t changes = m_changes;
    Layer& layer = m_layers[size_t(number)];
    const AnimatorState* before = layer.entered ? layer.state : nullptr;
    float beforeTime = layer.time;
    bool fades = before && fadeSeconds > 0;
    layer.before = before;
    layer.beforeTime = beforeTime;
    layer.fade = fades ? 0 : 1;
    layer.fadeSeconds = fadeSeconds;
    layer.state = &state;
    layer.time = time;
    layer.entered = false;
    if (m_poser) m_poser->FindMissing();

    if (before) CallBehaviours(&StateBehaviour::OnStateExit, number, *before, beforeTime);
    if (!GoesOn(changes)) return;
    m_layers[size_t(number)].entered = true;
    CallBehaviours(&StateBehaviour::OnStateEnter, number, state, time);
}

const AnimatorTransition* Animator::TakeTransition(int number)
{
    const Layer& layer = m_layers[size_t(number)];
    if (layer.fade < 1) return nullptr;
    const List<AnimatorTransition>*first = &std::as_const(m_controller->GetLayers()[size_t(number)]->any), *last = &layer.state->next;
    if (layer.state->isHub) std::swap(first, last);
    for (const List<AnimatorTransition>* transitions : {first, last}) {
        for (const AnimatorTransition& transition : *transitions) {
            if (!Allows(transition, layer) || !m_controller->FindState(number, transition.to)) continue;
            for (const AnimatorCondition& condition : transition.conditions) {
                int place = m_controller->FindParameter(condition.parameter, ParameterKind::Trigger);
                if (place >= 0 && m_controller->GetParameters()[size_t(place)].kind == ParameterKind::Trigger)
                    m_used.push_back(size_t(place));
            }
            return &transition;
        }
    }
    return nullptr;
}

bool Animator::Allows(const AnimatorTransition& transition, const Layer& layer) const
{
    if (transition.after >= 0 && layer.time < transition.after) return false;
    bool hasTrigger = false;
    for (const AnimatorCondition& condition : transition.conditions) {
        const auto& parameters = m_controller->GetParameters();
        int place = parameters.FindIndex([&](const AnimatorParameter& parameter) { return parameter.name == condition.parameter; });
        if (!condition.Holds(place < 0 ? 0 : m_values[size_t(place)])) return false;
        hasTrigger |= place >= 0 && parameters[size_t(place)].kind == ParameterKind::Trigger;
    }
    // A state that leads to itself would begin anew in every frame.
    return hasTrigger || transition.after >= 0 || transition.to != layer.state->name;
}

void Animator::CallBehaviours(StateCall call, int layer, const AnimatorState& state, float time)
{
    if (m_behaviours.empty()) return;
    Ptr<AnimationClip> clip = state.clip ? m_controller->GetClip(state.clip) : nullptr;
    StateInfo info{state.name, time, LengthOf(state), clip && clip->Loops()};
    for (size_t i = 0; i < m_behaviours.size(); i++) {
        const AnimatorState* of = m_behaviours[i].state;
        if (of != &state && (of || state.name == "Idle")) continue;
        const std::shared_ptr<StateBehaviour> behaviour = m_behaviours[i].object; // the call may change the list
        Guarded("state behaviour", [&] { (behaviour.get()->*call)(*this, info, layer); });
    }
}

// Calls the operations that are registered with AFTER for this state. False when there is none.
static bool CallOperationsAfter(const Ref<Component>& component, const std::string& state)
{
    bool found = false;
    for (const ClassInfo* type = component ? &component->GetClass() : nullptr; type; type = type->Base()) {
        for (const OperationInfo& operation : type->Operations()) {
            if (operation.after != state || !component) continue;
            found = true;
            Guarded(operation.name, [&] { component->GetClass().Call(*component, operation.name); });
        }
    }
    return found;
}

// What a clip would have called at its end: on the nearest object, from the own one up, that waits for this state.
void Animator::CallAfter(const std::string& state)
{
    for (Ref<SceneObject> object = &GetObject(); object; object = object->GetParent()) {
        bool found = false;
        for (const Ref<Component>& component : object->GetComponents<Component>()) found |= CallOperationsAfter(component, state);
        if (found) return;
    }
}

void Animator::Pose()
{
    if (!m_poser) {
        m_poser = std::make_shared<Poser>();
        if (m_bones) m_poser->AddBones(*m_bones);
    }
    auto clipOf = [this](const AnimatorState* state) { return state && state->clip ? m_controller->GetClip(state->clip) : nullptr; };
    m_poser->Begin();
    for (size_t i = 0; i < m_layers.size(); i++) {
        const Layer& layer = m_layers[i];
        float weight = i == 0 ? 1 : std::clamp(layer.weight, 0.0f, 1.0f);
        if (weight == 0) continue;
        if (layer.fade < 1) m_poser->Add(GetObject(), clipOf(layer.before), layer.beforeTime, weight);
        m_poser->Add(
            GetObject(), clipOf(layer.state), layer.time, weight * layer.fade, layer.fade < 1 ? Poser::Fade::All : Poser::Fade::Own);
    }
    const std::shared_ptr<Poser> poser = m_poser; // an object that it switches on may give this animator another controller
    poser->Write();
}
