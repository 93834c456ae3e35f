#pragma once
#include "engine/animation/AnimationClip.h"
#include "engine/scene/Component.h"

class AnimationEventData;
class Animator;
class Transform;
class WrestlerAnimOffset;

// What clips call on a superstar's model: blows with their sounds, effects, damage and numbers; props, faces, the camera.
class WrestlerClipEventReceiver : public Component {
    COMPONENT(WrestlerClipEventReceiver, Component)
public:
    // ---- Called by clips. Texts hold several words, divided by colons.
    void PlayIndexedEvent(int row); // of the table of animation events
    void PlayIndexedVFX(ClipEvent event);
    void PlayNamedVFX(ClipEvent event); // "part of the model:effect:true for unit scale"; "Null" for the model itself
    void HideUnhideOBJ(ClipEvent event);
    void AnimOffsetSwitch(const std::string& state); // "On", "Off" or "LayerOff"
    void PlayRandomImpact();
    void ShakeCamera(float power); // in metres
    void FireNamedTrigger(ClipEvent event);
    void SetNamedBoolean(ClipEvent event);
    void SetEnableProp(const std::string& text); // "object:true"
    void DestroyVFX(const std::string& partOfName);

    void SetAbilityProp(bool shows);
    Ref<SceneObject> FindChildObject(const std::string& name) const;
    void TriggerFacialAnimation(const std::string& name);

    void OnFirstFrame() override;

private:
    bool Hits(const AnimationEventData& event) const;
    Ref<SceneObject> PlayEffectAt(const std::string& part, int effect);
    int AttackAnimationEvent(float percent);
    void SpawnDamageLabel(const Ref<SceneObject>& place, int damage);
    void EndEarly();
    void SkipAhead(const AnimationEventData& event);

    Ref<Animator> mAnim;
    Ref<WrestlerAnimOffset> mAnimOffset;
    bool mAnimOffsetFlag = false; // the model came with one that works
};
