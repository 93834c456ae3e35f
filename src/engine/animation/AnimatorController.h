#pragma once
#include "engine/animation/AnimationClip.h"
#include "engine/core/Enum.h"

#include <unordered_map>

ENUM(ParameterKind, Bool = 0, Int, Float, Trigger)

struct AnimatorParameter {
    std::string name;
    ParameterKind kind;
    double value;
};

// In a file {"Open": "trigger", "Shown": false, "Count": 3, "Speed": 1.0}.
struct AnimatorParameters {
    List<AnimatorParameter> list;
    void ReadField(const Value& from, FieldReader& reader);
};

// "Open", "!Shown", "Count > 3", "Speed <= 0.5", "Count == 2" or "Count != 2".
struct AnimatorCondition {
    enum class Test { IsSet, IsNotSet, Less, AtMost, Equal, NotEqual, AtLeast, More };
    std::string parameter;
    Test test = Test::IsSet;
    double value = 0;
    bool Holds(double parameterValue) const;
    void ReadField(const Value& from, FieldReader& reader);
};

struct AnimatorTransition {
    RECORD(AnimatorTransition)
    std::string to;
    List<AnimatorCondition> conditions;
    float after = -1;  // normalized time of the state that must have passed; below 0 none
    float seconds = 0; // that the pose takes to get there
};

// A state behaviour's class and its fields, as written.
struct BehaviourSettings {
    std::shared_ptr<const Value> fields;
    std::shared_ptr<class StateBehaviour> Make(std::string_view file) const; // none when there is no such class
    void ReadField(const Value& from, FieldReader& reader);
};

struct AnimatorState {
    RECORD(AnimatorState)
    std::string name;
    Ptr<AnimationClip> clip;
    float speed = 1;
    std::string speedParameter; // a float that the speed is multiplied by
    List<AnimatorTransition> next;
    List<BehaviourSettings> behaviours;
    bool isHub = false;     // only chooses the next one: nothing else gets in between
    bool isDefault = false; // made because somebody asked for it
};

struct AnimatorLayer {
    RECORD(AnimatorLayer)
    std::string name;
    float weight = 1;
    List<Ptr<AnimatorState>> states; // the first one is where it begins
    List<AnimatorTransition> any;    // from every state; asked first, in a hub last
};

// A clip of the controller and what is played in its place; none for the clip itself.
struct ClipReplacement {
    Ptr<AnimationClip> base, replacement;
};

// The states of an animator and the ways between them. A file under content/:
//
//     {"parameters": {"Open": "trigger"},
//      "layers": [{"states": [
//          {"name": "Idle", "next": [{"to": "Open", "conditions": ["Open"]}]},
//          {"name": "Open", "clip": "Animations/PanelOpen", "next": [{"to": "Idle", "after": 1}]}]}]}
//
// A clip may also stand in its place: {"name": "Open", "length": 0.5, "events": [...]}.
class AnimatorController : public Asset {
    RECORD(AnimatorController)
public:
    // Knows every state, parameter and layer that it is asked for. A state lasts 0.1 s, then calls the operations that
    // are registered with AFTER for its name, and returns to "Idle". A trigger leads from there to the state of its name.
    static Ptr<AnimatorController> MakeDefault(std::string name = {});
    bool IsDefault() const { return m_isDefault; }

    // Animators share a controller and its replacements unless they get a copy.
    Ptr<AnimatorController> Copy() const { return New<AnimatorController>(*this); }

    const List<AnimatorParameter>& GetParameters() const { return m_parameters.list; }
    int FindParameter(std::string_view name, ParameterKind kind) const; // -1 without one
    int MakeParameter(std::string_view name, ParameterKind kind);       // in a default controller
    const List<Ptr<AnimatorLayer>>& GetLayers() const { return m_layers; }
    int FindLayer(std::string_view name) const;
    const AnimatorState* FindState(int layer, std::string_view name) const;
    const AnimatorState* MakeState(int layer, std::string_view name); // in a default controller

    // Logs what transitions name and nobody has.
    void ReportMissing(std::string_view file) const;

    // Every clip of a state once, in the order of the states.
    List<ClipReplacement> GetReplacements() const;
    void SetReplacements(const List<ClipReplacement>& changes); // an empty replacement brings the clip itself back
    Ptr<AnimationClip> GetClip(const Ptr<AnimationClip>& base) const;

private:
    friend class Animator;
    AnimatorParameters m_parameters;
    List<Ptr<AnimatorLayer>> m_layers;
    std::unordered_map<Ptr<AnimationClip>, Ptr<AnimationClip>> m_replacements;
    bool m_isDefault = false;
};
