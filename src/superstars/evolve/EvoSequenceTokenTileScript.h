#pragma once
#include "engine/animation/Curve.h"
#include "engine/core/Math.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"

class Animator;
class EvoSequenceController;
class Image;
class Sprite;
class Text;
class Transform;
class UITweenController;

// A copy of a token or of a poster's star. It flies to its place, glows, bursts, and its light strikes the row of stars.
class EvoSequenceTokenTileScript : public Component {
    COMPONENT(EvoSequenceTokenTileScript, Component)
public:
    void Populate(const Transform& source, const Ptr<Sprite>& sprite, const std::string& number); // in the source's place and size
    void SetColorFor6Stars(const Color& color);
    void BeginFlight(const Ref<SceneObject>& effect);
    void PlayLoop();
    float LoopSeconds() const;
    void StopAnimator();
    Routine SpawnBurst(int index);

    void OnCreated() override;

    Ref<Image> tokenImage;
    Ref<Text> starText;
    Ref<Animator> tokenAnimator;
    Ref<SceneObject> FlyTokenFxObj; // while it flies
    Ref<UITweenController> glowAndSplodeTween;
    Ref<SceneObject> StarburstFXTemplate, TokenEnergyFXTemplate, EnergyHitFXTemplate;
    float TokenExciteDuration = 1.1f, EnergyShotDuration = 0.12f; // seconds
    float EnergyPathBendAmt = 50;
    Ease EnergyShotCurveEase = Ease::QuadIn;

private:
    Routine ShootEnergy(int index);
    List<Vector3> GetEnergyFlyPath(Vector3 to, int index) const;
    void KillEnergyFX();
    void SetSSColorToVFX(const Ref<SceneObject>& effect) const;
    Ref<SceneObject> AddEffect(const Ref<SceneObject>& source);
};
