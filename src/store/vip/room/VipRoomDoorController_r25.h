#pragma once
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"
#include "tutorial/TutorialActor.h"

class AnimatorController;
class AudioClip;
class AudioSource;
class Camera;
class ClipPlayer;
class Image;
class RawImage;
class UITweenController;

// The door of the VIP room and the superstar who guards it. Weak devices show a portrait in place of the model, and a flat door.
class VipRoomDoorController_r25 : public Component {
    COMPONENT(VipRoomDoorController_r25, Component)
public:
    void Populate();
    void OpenTheDoor();
    void CloseTheDoor();
    void DoneOpenTheDoor() { ShowAsOpen(true); }
    void DoneCloseTheDoor() { ShowAsOpen(false); }
    void OnTappedBodyguard();
    void TriggerWelcomeAnim() { Trigger("Bodyguard_Welcome"); }
    void ShowVipPromotionBar(bool shows);

    void OnEnabled() override;
    void OnDisabled() override;
    void OnDestroyed() override;

    Ref<SceneObject> SubVipPromotionbar;

private:
    void Trigger(std::string_view name);
    void ShowAsOpen(bool isOpen);
    void Show2D();
    Routine Load3D();
    void Prepare(const TutorialActor& actor);
    Routine TriggerLongIdle();

    bool shouldReloadTheDoor = false; // it was left before it had opened
    bool doneOpenTheDoor = false;
    TutorialActor targetActor;
    RoutineHandle CR_TriggerLongIdle;

    // ---- Template
    std::string SS_GROUP_ID = "SS_173"; // who guards it
    Ref<UITweenController> OpenDoorTween, CloseDoorTween;
    Ref<Image> SS2D_Texture, DoorLeft_2D_Texture, DoorRight_2D_Texture;
    Ref<RawImage> CharacterTexture;
    Ref<SceneObject> ActorStage; // holds the next two; it leaves the canvas, which shows no models
    Ref<Transform> ActorSpawnPoint;
    Ref<Camera> ActorCamera;
    bool TutorialActorMatchSpawnRotation = true;
    Ref<AudioSource> bodyguardSound;
    Ptr<AnimatorController> runtimeAnimatorController;
    Ref<Animator> animDoor;
    Ref<ClipPlayer> animRooster;
    Ptr<AudioClip> sfxDoorOpen;
};
