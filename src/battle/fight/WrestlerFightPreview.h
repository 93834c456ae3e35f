#pragma once
#include "core/Singleton.h"
#include "engine/core/List.h"

class Animator;
class Light;

// A small fight outside battles, to show a move. Animations ask it for what the battle's fight would tell them.
class WrestlerFightPreview : public Singleton<WrestlerFightPreview> {
    COMPONENT(WrestlerFightPreview, Singleton<WrestlerFightPreview>)
public:
    Ref<Animator> GetEnvironmentAnim() const;
    void FlipCamera(bool flip);
    void FlipEnvironment(bool flip);
    void ResetWrestlerRotationsOnTurn() { SetWrestlersRotation(0); }
    void SetWrestlersRotation(int playerIndex); // both face the side that acts

    void OnCreated() override;

    List<Ref<Transform>> WrestlerSpawnPoints;
    Ref<SceneObject> EnvironmentObj;
    Ref<Light> mainLight;
    float wrestler_anim_skip_value = 0.1f; // by so much a clip begins later when it is skipped
};
