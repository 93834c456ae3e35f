/*
 * Declares the preview as both a singleton and a FightStage, with the scene objects it turns and
 * the screen to which it hands questions about models and players.
 */
#pragma once
#include "battle/fight/FightStage.h"
#include "core/Singleton.h"
#include "engine/core/List.h"

class Camera;
class Light;
class MovesPreviewController;

// A small fight in the front end, to show a superstar's moves. The screen that shows it leads it.
class WrestlerFightPreview : public Singleton<WrestlerFightPreview>, public FightStage {
    COMPONENT(WrestlerFightPreview, Singleton<WrestlerFightPreview>)
public:
    void OnAnimSequenceCompleted() override;
    void ForceTriggerAllWrestlers(const std::string& trigger) override;
    bool MayGetUp(int) const override { return true; }
    BodyGroup FindPlayerSize(const SceneObject& model) const override;
    Ref<WrestlerModel> GetFirstModel() const override;
    // A reset is the pose for player 0, so the spawn points go back to 0 degrees about Y.
    void ResetWrestlerRotationsOnTurn() override { SetWrestlersRotation(0); }
    void SetWrestlersRotation(int playerIndex) override;
    void FlipCamera(bool flip) override;
    void FlipEnvironment(bool flip) override;
    Ref<Animator> GetEnvironmentAnim() const override;
    float GetSkipValue() const override { return wrestler_anim_skip_value; }

    void OnCreated() override;

    // Must be set before the forwarding methods are called, as they use it unchecked;
    // FightStage::Current() withholds the preview until then.
    Ref<MovesPreviewController> screen; // none while nobody looks
    List<Ref<Transform>> WrestlerSpawnPoints;
    Ref<SceneObject> EnvironmentObj;
    Ref<Camera> previewCamera;
    Ref<Light> mainLight;
    float wrestler_anim_skip_value = 0.1f;
};
