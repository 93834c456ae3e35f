#include "engine/animation/AnimatorController.h"

#include "engine/animation/Animator.h"
#include "engine/assets/Content.h"
#include "engine/assets/ContentRecord.h"
#include "engine/core/Log.h"
#include "engine/core/Value.h"
#include "engine/scene/FieldReader.h"

#include <unordered_set>

static const float kDefaultLength = 0.1f;
static const int kMostLayers = 16; // of a default controller
static const char* const kIdle = "Idle";

DESCRIBE(AnimatorTransition) { FIELDS(to, conditions, after, seconds) }
DESCRIBE(AnimatorState) { FIELDS(name, clip, speed, speedParameter, next, behaviours, isHub) }
DESCRIBE(AnimatorLayer) { FIELDS(name, weight, states, any) }
DESCRIBE(AnimatorController) { FIELDS(m_parameters, m_layers) }

// Where there is no file, the default takes its place.
static const bool s_known = Content::AddKind("AnimatorController", [](std::string_view path) -> Ptr<Asset> {
    Ptr<Asset> read = ReadContent<AnimatorController>(path);
    if (!read) return AnimatorController::MakeDefault(std::string(path));
    As<AnimatorController>(read)->ReportMissing(path);
    return read;
});

void AnimatorController::ReportMissing(std::string_view file) const
{
    std::unordered_set<std::string_view> parameters, states; // there may be a thousand
    for (const AnimatorParameter& parameter : GetParameters()) parameters.insert(parameter.name);
    auto check = [&](std::string_view from, const List<AnimatorTransition>& transitions) {
        for (const AnimatorTransition& transition : transitions) {
            auto report = [&](const std::string& what) {
                Log(Severity::Error, std::string(from) + " to " + transition.to + ": there is no " + what, file);
            };
            if (!states.contains(transition.to)) report("such state");
            for (const AnimatorCondition& condition : transition.conditions)
                if (!parameters.contains(condition.parameter)) report("parameter " + condition.parameter);
        }
    };
    for (const Ptr<AnimatorLayer>& layer : m_layers) {
        states.clear();
        for (const Ptr<AnimatorState>& state : layer->states) states.insert(state->name);
        check("any", layer->any);
        for (const Ptr<AnimatorState>& state : layer->states) check(state->name, state->next);
    }
}

// ---- As written

void AnimatorParameters::ReadField(const Value& from, FieldReader&)
{
    for (const auto& [name, value] : from.Map()) {
        if (value.IsText()) list.Add({name, ParameterKind::Trigger, 0});
        else if (value.GetKind() == Value::Kind::Bool) list.Add({name, ParameterKind::Bool, double(value.Bool())});
        else list.Add({name, value.GetKind() == Value::Kind::Double ? ParameterKind::Float : ParameterKind::Int, value.To<double>()});
    }
}

void AnimatorCondition::ReadField(const Value& from, FieldReader&)
{
    static constexpr std::pair<std::string_view, Test> kTests[] = {{" <= ", Test::AtMost}, {" >= ", Test::AtLeast}, {" == ", Test::Equal},
        {" != ", Test::NotEqual}, {" < ", Test::Less}, {" > ", Test::More}};
    parameter = from.Text();
    for (auto [sign, meaning] : kTests) {
        size_t place = parameter.find(sign);
        if (place == parameter.npos) continue;
        test = meaning;
        value = Value(parameter.substr(place + sign.size())).To<double>();
        parameter.resize(place);
        return;
    }
    if (!parameter.starts_with('!')) return;
    test = Test::IsNotSet;
    parameter.erase(0, 1);
}

bool AnimatorCondition::Holds(double now) const
{
    switch (test) {
    case Test::IsSet: return now != 0;
    case Test::IsNotSet: return now == 0;
    case Test::Less: return now < value;
    case Test::AtMost: return now <= value;
    case Test::Equal: return now == value;
    case Test::NotEqual: return now != value;
    case Test::AtLeast: return now >= value;
    case Test::More: return now > value;
    }
    return false;
}

void BehaviourSettings::ReadField(const Value& from, FieldReader&)
{
    from["class"].Text(); // throws when it says none
    fields = std::make_shared<Value>(from);
}

std::shared_ptr<StateBehaviour> BehaviourSettings::Make(std::string_view file) const
{
    const ClassInfo* type = ClassInfo::Find((*fields)["class"].Text());
    if (!type || !type->Is(ClassOf<StateBehaviour>()) || type->IsAbstract()) {
        Log(Severity::Error, "there is no state behaviour " + (*fields)["class"].Text(), file);
        return nullptr;
    }
    std::shared_ptr<StateBehaviour> made(static_cast<StateBehaviour*>(type->MakeObject()));
    FieldReader(file, nullptr).ReadFields(*type, made.get(), *fields);
    return made;
}

// ---- Look-ups

// A bool and a trigger of one name are the same.
static bool IsSameKind(ParameterKind a, ParameterKind b)
{
    auto isSwitch = [](ParameterKind kind) { return kind == ParameterKind::Bool || kind == ParameterKind::Trigger; };
    return a == b || (isSwitch(a) && isSwitch(b));
}

int AnimatorController::FindParameter(std::string_view name, ParameterKind kind) const
{
    return GetParameters().FindIndex(
        [&](const AnimatorParameter& parameter) { return parameter.name == name && IsSameKind(parameter.kind, kind); });
}

int AnimatorController::FindLayer(std::string_view name) const
{
    return m_layers.FindIndex([&](const Ptr<AnimatorLayer>& layer) { return layer->name == name; });
}

const AnimatorState* AnimatorController::FindState(int layer, std::string_view name) const
{
    if (layer < 0 || layer >= m_layers.Count()) return nullptr;
    for (const Ptr<AnimatorState>& state : m_layers[size_t(layer)]->states)
        if (state->name == name) return state.get();
    return nullptr;
}

// ---- Defaults

static Ptr<AnimatorState> DefaultState(std::string_view name)
{
    auto state = New<AnimatorState>();
    state->name = name;
    state->clip = New<AnimationClip>(state->name, kDefaultLength);
    state->isDefault = true;
    if (name != kIdle) state->next.Add({.to = kIdle, .after = 1});
    return state;
}

Ptr<AnimatorController> AnimatorController::MakeDefault(std::string name)
{
    auto controller = New<AnimatorController>();
    controller->SetName(std::move(name));
    controller->m_isDefault = true;
    controller->MakeState(0, kIdle);
    return controller;
}

const AnimatorState* AnimatorController::MakeState(int layer, std::string_view name)
{
    if (m_isDefault && layer < kMostLayers) {
        while (layer >= m_layers.Count()) {
            m_layers.Add(New<AnimatorLayer>());
            m_layers.back()->states.Add(DefaultState(kIdle));
        }
        if (layer >= 0 && !FindState(layer, name)) m_layers[size_t(layer)]->states.Add(DefaultState(name));
    }
    return FindState(layer, name);
}

int AnimatorController::MakeParameter(std::string_view name, ParameterKind kind)
{
    int known = FindParameter(name, kind);
    if (known >= 0 || !m_isDefault) return known;
    m_parameters.list.Add({std::string(name), kind, 0});
    if (kind == ParameterKind::Trigger) {
        MakeState(0, name);
        AnimatorTransition play{.to = std::string(name)};
        play.conditions.Add({.parameter = play.to});
        m_layers[0]->states[0]->next.Add(std::move(play));
    }
    return GetParameters().Count() - 1;
}

// ---- Replacements

Ptr<AnimationClip> AnimatorController::GetClip(const Ptr<AnimationClip>& base) const
{
    auto found = m_replacements.find(base);
    return found == m_replacements.end() ? base : found->second;
}

List<ClipReplacement> AnimatorController::GetReplacements() const
{
    List<ClipReplacement> all;
    std::unordered_set<const AnimationClip*> known;
    for (const Ptr<AnimatorLayer>& layer : m_layers) {
        for (const Ptr<AnimatorState>& state : layer->states) {
            if (!state->clip || !known.insert(state->clip.get()).second) continue;
            auto found = m_replacements.find(state->clip);
            all.Add({state->clip, found == m_replacements.end() ? nullptr : found->second});
        }
    }
    return all;
}

void AnimatorController::SetReplacements(const List<ClipReplacement>& changes)
{
    for (const ClipReplacement& change : changes) {
        if (change.replacement) m_replacements[change.base] = change.replacement;
        else m_replacements.erase(change.base);
    }
}
