#include "store/vip/room/VipRoomDoorController_r25.h"

#include "app/assets/ZQXLODManager.h"
#include "app/assets/ZQXResourceManager.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/EngineExtensions.h"
#include "core/OptionalFields.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Random.h"
#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "engine/render/Texture.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/RawImage.h"
#include "engine/ui/RectTransform.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/stage/StageModel.h"
#include "tutorial/TutorialController.h"
#include "ui/PlaySound.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(VipRoomDoorController_r25)
{
    FIELDS(OpenDoorTween, CloseDoorTween, SS2D_Texture, DoorLeft_2D_Texture, DoorRight_2D_Texture, CharacterTexture, animDoor)
    OPTIONAL_FIELDS(SS_GROUP_ID, ActorStage, ActorSpawnPoint, ActorCamera, TutorialActorMatchSpawnRotation, SubVipPromotionbar,
        bodyguardSound, runtimeAnimatorController, animRooster, sfxDoorOpen)
    BUTTONS(OnTappedBodyguard)
    OPERATIONS(DoneOpenTheDoor, DoneCloseTheDoor, TriggerWelcomeAnim)
}

void VipRoomDoorController_r25::OnEnabled()
{
    Switch(ActorStage, true);
    if (!PlayerInfoScript::Player().isVIPActive() || !shouldReloadTheDoor || doneOpenTheDoor) return;
    OpenTheDoor();
    shouldReloadTheDoor = false;
}

void VipRoomDoorController_r25::OnDisabled()
{
    Switch(ActorStage, false);
    shouldReloadTheDoor = true;
}

void VipRoomDoorController_r25::OnDestroyed() { DestroySoon(ActorStage); }

void VipRoomDoorController_r25::ShowAsOpen(bool isOpen)
{
    doneOpenTheDoor = isOpen;
    if (ActorCamera) ActorCamera->SetComponentEnabled(!isOpen); // nobody guards an open door
}

void VipRoomDoorController_r25::Populate()
{
    if (ZQXLODManager::IsLowEndDevice()) Show2D();
    else StartRoutine(Load3D());
    if (const Ref<TutorialController>& tutorials = TutorialController::Instance();
        tutorials && !tutorials->IsBlockComplete("VipR25_VipInActive") && !tutorials->IsTutorialComplete("VipR25_VipInActive_State_3"))
        ShowVipPromotionBar(false);
}

void VipRoomDoorController_r25::ShowVipPromotionBar(bool shows) { Switch(SubVipPromotionbar, shows); }

// ---- Who guards it

void VipRoomDoorController_r25::Show2D()
{
    Empty(ActorSpawnPoint);
    if (ActorCamera) ActorCamera->SetComponentEnabled(false);
    CharacterTexture->SetComponentEnabled(false);
    Switch(animDoor, false);
    for (const Ref<Image>& picture : {SS2D_Texture, DoorLeft_2D_Texture, DoorRight_2D_Texture}) picture->SetComponentEnabled(true);
    SS2D_Texture->SetSprite(nullptr);
    if (const Ptr<SSGroupData> group = SSGroupDataManager::Instance().GetData(SS_GROUP_ID))
        ZQXResourceManager::LoadOnDemandLooseTextureToImage(group->PortraitTextureBig(), SS2D_Texture);
}

Routine VipRoomDoorController_r25::Load3D()
{
    for (const Ref<Image>& picture : {SS2D_Texture, DoorLeft_2D_Texture, DoorRight_2D_Texture}) picture->SetComponentEnabled(false);
    CharacterTexture->SetComponentEnabled(false); // a white rectangle until the camera has something to show
    targetActor = {};
    const Ptr<WrestlerData> row =
        WrestlerDataManager::Instance().GetDatabase().Find([&](const Ptr<WrestlerData>& each) { return each->GroupID() == SS_GROUP_ID; });
    if (!ActorSpawnPoint || !row) co_return;
    if (ActorStage) ActorStage->SetParent(nullptr, Keep::Local);
    Ref<SceneObject> model;
    co_await StartRoutine(LoadStageModel(New<WrestlerItem>(row, 0), &ActorSpawnPoint->GetObject(), &model));
    if (!model) co_return;
    model->GetTransform().SetLocalPosition({});
    if (TutorialActorMatchSpawnRotation) model->GetTransform().SetRotation(ActorSpawnPoint->GetRotation());
    targetActor = TutorialActor(model, SS_GROUP_ID);
    Prepare(targetActor);
}

void VipRoomDoorController_r25::Prepare(const TutorialActor& actor)
{
    actor.obj->SetActive(false);
    if (actor.animator) {
        actor.animator->SetController(runtimeAnimatorController);
        actor.animator->SetIgnoresTimeScale(true);
    }
    for (const Ref<Cloth>& cloth : actor.obj->GetComponentsBelow<Cloth>(Inactive::Include)) cloth->SetComponentEnabled(false);
    actor.obj->SetActive(true);
    EngineExtensions::ChangeLayer(*actor.obj, ActorSpawnPoint->GetObject().GetLayer());
    actor.obj->GetTransform().SetLocalRotation({});

    // As fine as on the screen; finer ones take too long without a graphics card. The camera sees the model from its feet to a little
    // above its head.
    const Rect frame = CharacterTexture->GetRectTransform().GetRect();
    const Ref<Canvas> canvas = CharacterTexture->GetComponentAbove<Canvas>();
    const float pixels = canvas ? canvas->GetScaleFactor() : 1;
    ActorCamera->SetTarget(Texture::MakeTarget(std::max(int(frame.width * pixels), 2), std::max(int(frame.height * pixels), 2)));
    CharacterTexture->SetTexture(ActorCamera->GetTarget());
    CharacterTexture->SetComponentEnabled(true);

    if (!actor.animator) return;
    actor.animator->SetLayerWeight(1, 0);
    Trigger("Bodyguard_Idle");
    CR_TriggerLongIdle.Stop();
    CR_TriggerLongIdle = StartRoutine(TriggerLongIdle());
}

Routine VipRoomDoorController_r25::TriggerLongIdle()
{
    const Ref<Animator> animator = targetActor.animator;
    const auto isIn = [animator](const char* state) { return animator && animator->IsInState(state); };
    while (animator) {
        co_await Until([&] { return !animator || isIn("ShortIdle"); });
        const List<Ptr<AnimationClip>> clips = animator ? animator->GetPlayingClips() : List<Ptr<AnimationClip>>();
        co_await Seconds(clips.empty() ? 1 : Random::Between(3.0f, 4.0f) * clips[0]->GetLength());
        co_await Until([&] { return !animator || isIn("ShortIdle"); });
        Trigger("Bodyguard_LongIdle");
        co_await Until([&] { return !animator || isIn("LongIdle"); });
        co_await Until([&] { return !isIn("LongIdle"); });
    }
}

void VipRoomDoorController_r25::Trigger(std::string_view name)
{
    if (targetActor.animator) targetActor.animator->SetTrigger(name);
}

void VipRoomDoorController_r25::OnTappedBodyguard()
{
    if (bodyguardSound) bodyguardSound->Play();
    Trigger("Bodyguard_Tapped");
}

// ---- The door

void VipRoomDoorController_r25::OpenTheDoor()
{
    TriggerWelcomeAnim();
    animDoor->Play("All_OpenDoor2_anim");
    if (animRooster) animRooster->Play();
    PlayTween(OpenDoorTween);
    LKPlayerData& player = PlayerInfoScript::Player();
    if (!player.isPlaySfxVipDoor()) return;
    player.SetPlaySfxVipDoor(false);
    PlaySound(sfxDoorOpen);
}

void VipRoomDoorController_r25::CloseTheDoor()
{
    ShowAsOpen(false);
    animDoor->Play("All_CloseDoor_anim");
    if (animRooster) animRooster->Play();
    PlayTween(CloseDoorTween);
}
