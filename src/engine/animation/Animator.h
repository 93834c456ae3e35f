#pragma once
#include "engine/animation/AnimatorController.h"
#include "engine/animation/SteppedAnimation.h"

#include <memory>

class Poser;
class StateBehaviour;
struct StateInfo;

// Plays the states of a controller on its object and what lies below. States advance after the frame hooks, on game
// time; switched off, it keeps pose and parameters and goes on from there. Without a controller it uses a default one.
class Animator : public SteppedAnimation {
    COMPONENT(Animator, SteppedAnimation)
public:
    Animator();
    ~Animator() override;

    const Ptr<AnimatorController>& GetController() const { return m_controller; }
    void SetController(Ptr<AnimatorController> controller); // starts anew, parameters too
    void SetBones(const Ref<Transform>& top);

    // By name, where an int and a float of one name are two. An unknown name does nothing and reads as 0.
    // A trigger stays set until a transition uses it or it is reset; GetBool reads it.
    bool GetBool(std::string_view name) const { return Get(name, ParameterKind::Bool) != 0; }
    void SetBool(std::string_view name, bool value) { Set(name, ParameterKind::Bool, value); }
    int GetInt(std::string_view name) const { return int(Get(name, ParameterKind::Int)); }
    void SetInt(std::string_view name, int value) { Set(name, ParameterKind::Int, value); }
    float GetFloat(std::string_view name) const { return float(Get(name, ParameterKind::Float)); }
    void SetFloat(std::string_view name, float value) { Set(name, ParameterKind::Float, value); }
    void SetTrigger(std::string_view name) { Set(name, ParameterKind::Trigger, 1); }
    void ResetTrigger(std::string_view name) { Set(name, ParameterKind::Trigger, 0); }

    // Normalized time counts lengths of the state: above 1 it is past its end, or in a later round.
    void Play(std::string_view state, int layer = 0, float normalizedTime = 0);
    const std::string& GetStateName(int layer = 0) const;
    bool IsInState(std::string_view name, int layer = 0) const { return GetStateName(layer) == name; }
    float GetNormalizedTime(int layer = 0) const;
    bool IsInTransition(int layer = 0) const;
    List<Ptr<AnimationClip>> GetPlayingClips(int layer = 0) const;
    float GetClipLength(std::string_view clip) const; // 0 when the controller has none of that name

    int LayerCount() const;
    float GetLayerWeight(int layer) const;
    void SetLayerWeight(int layer, float weight); // kept as written, limited when it is used

    float GetSpeed() const { return m_speed; }
    void SetSpeed(float speed) { m_speed = speed; }

    // The first behaviour of that class on any of its states.
    template <class T>
    Ref<T> GetBehaviour()
    {
        return dynamic_cast<T*>(FindBehaviour(ClassOf<T>()));
    }

private:
    struct Layer {
        const AnimatorState* state = nullptr;
        float time = 0;
        float weight = 1;
        bool entered = false;                // its behaviours have been told
        const AnimatorState* next = nullptr; // asked for by Play
        float nextTime = 0;
        const AnimatorState* before = nullptr; // fades out
        float beforeTime = 0, fade = 1, fadeSeconds = 0;
    };
    struct Behaviour {
        const AnimatorState* state; // none: on all states of a default controller
        std::shared_ptr<StateBehaviour> object;
    };
    using StateCall = void (StateBehaviour::*)(Animator&, const StateInfo&, int);

    void Prepare() const { const_cast<Animator*>(this)->PrepareNow(); }
    void PrepareNow();
    const Layer* FindLayer(int layer) const;
    double Get(std::string_view name, ParameterKind kind) const;
    void Set(std::string_view name, ParameterKind kind, double value);
    StateBehaviour* FindBehaviour(const ClassInfo& type);

    bool GoesOn(uint32_t changes) const { return IsComponentRunning() && m_changes == changes; }
    void Step(float seconds) override;
    void StepLayer(int layer, float seconds);
    void Enter(int layer, const AnimatorState& state, float time, float fadeSeconds = 0);
    const AnimatorTransition* TakeTransition(int layer);
    bool Allows(const AnimatorTransition& transition, const Layer& layer) const;
    void CallBehaviours(StateCall call, int layer, const AnimatorState& state, float time);
    void CallAfter(const std::string& state);
    float LengthOf(const AnimatorState& state) const;
    void Pose();

    Ptr<AnimatorController> m_controller, m_prepared;
    uint32_t m_changes = 0; // of the controller
    float m_speed = 1;
    Ref<Transform> m_bones; // the top of a skeleton, all of which goes back to its place in every frame
    std::vector<Layer> m_layers;
    std::vector<double> m_values; // one for each parameter
    std::vector<size_t> m_used;   // triggers that have led somewhere in this step
    std::vector<Behaviour> m_behaviours;
    std::shared_ptr<Poser> m_poser;
};

// What a state is, for its behaviours.
struct StateInfo {
    std::string_view name;
    float normalizedTime;
    float length; // seconds
    bool loops;
};

// Something that a state does while an animator plays it. One lives for each animator and state; its fields stand in the
// controller's file. It may switch off its own animator or object.
class StateBehaviour : public Object {
    COMPONENT(StateBehaviour, Object)
public:
    virtual void OnStateEnter(Animator& animator, const StateInfo& state, int layer) {} // after the exit of the state before
    virtual void OnStateUpdate(Animator& animator, const StateInfo& state, int layer) {}
    virtual void OnStateExit(Animator& animator, const StateInfo& state, int layer) {}
};
