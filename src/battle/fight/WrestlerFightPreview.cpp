/*
 * Keeps the front-end fight running as a FightStage, so code that asks FightStage::Current() works
 * the same with a real fight or a preview. What concerns the superstars goes on to screen, which
 * holds the models and players. Camera, scenery and spawn points are turned here.
 */
#include "battle/fight/WrestlerFightPreview.h"

#include "app/assets/ZQXLODManager.h"
#include "battle/fight/MovesPreviewController.h"
#include "battle/fight/WrestlerFightCamera.h"
#include "battle/fight/WrestlerFightController_R50.h"
#include "battle/fight/WrestlerModel.h"
#include "battle/rules/PlayerState.h"
#include "core/EngineExtensions.h"
#include "core/OptionalFields.h"
#include "engine/animation/Animator.h"
#include "engine/render/Light.h"
#include "engine/scene/Transform.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/WrestlerData.h"

DESCRIBE(WrestlerFightPreview)
{
    FIELDS(WrestlerSpawnPoints, EnvironmentObj, previewCamera)
    OPTIONAL_FIELDS(mainLight, wrestler_anim_skip_value)
}

void WrestlerFightPreview::OnCreated()
{
    Singleton::OnCreated();
    // Low-end devices lose only the shadows, not the light itself. The light is an optional field,
    // so a scene may come without one.
    if (mainLight && ZQXLODManager::IsLowEndDevice()) mainLight->SetCastsShadows(false);
}

FightStage* FightStage::Current()
{
    // A running fight wins over the preview. The preview counts only while screen is set, because
    // the methods below use screen without checking it.
    if (const Ref<WrestlerFightController_R50>& fight = WrestlerFightController_R50::Instance()) return fight.get();
    const Ref<WrestlerFightPreview>& preview = WrestlerFightPreview::Instance();
    return preview && preview->screen ? preview.get() : nullptr;
}

void WrestlerFightPreview::OnAnimSequenceCompleted() { screen->OnAnimSequenceCompleted(); }
void WrestlerFightPreview::ForceTriggerAllWrestlers(const std::string& trigger) { screen->ForceTriggerAllWrestlers(trigger); }
Ref<WrestlerModel> WrestlerFightPreview::GetFirstModel() const { return screen->Wrestlers[0]; }

BodyGroup WrestlerFightPreview::FindPlayerSize(const SceneObject& model) const
{
    const Ref<WrestlerModel>& second = screen->Wrestlers[1];
    // Any model other than the second superstar's is taken for player 0's, also when there is no
    // second one. Without a player or superstar the size is Medium.
    const Ptr<PlayerState>& player = screen->AllPlayers[second && &second->GetObject() == &model ? 1 : 0];
    return player && player->Wrestler ? BodyGroup(player->Wrestler->Form->Group()) : BodyGroup::Medium;
}

Ref<Animator> WrestlerFightPreview::GetEnvironmentAnim() const
{
    return EnvironmentObj ? EnvironmentObj->GetComponent<Animator>() : nullptr;
}

void WrestlerFightPreview::FlipCamera(bool flip)
{
    const Ref<WrestlerFightCamera> camera = WrestlerFightCamera::Instance();
    const Ref<Transform> parent = camera ? camera->GetCamAttributes().CamFlipParent : nullptr;
    if (parent) EngineExtensions::SetLocalScaleZ(*parent, flip ? -1 : 1);
}

void WrestlerFightPreview::FlipEnvironment(bool flip)
{
    if (!EnvironmentObj) return;
    // X and Z at -1 together equal a half turn about Y: (1, 0, 2) becomes (-1, 0, -2). Nothing is
    // mirrored, unlike FlipCamera, which turns Z alone.
    EngineExtensions::SetLocalScaleX(EnvironmentObj->GetTransform(), flip ? -1 : 1);
    EngineExtensions::SetLocalScaleZ(EnvironmentObj->GetTransform(), flip ? -1 : 1);
}

void WrestlerFightPreview::SetWrestlersRotation(int playerIndex)
{
    // Index 0 gives 0 degrees and any other index 180, for all points alike. The angle is set, not
    // added, so repeated calls do no harm.
    for (const Ref<Transform>& point : WrestlerSpawnPoints)
        if (point) point->SetLocalEulerAngles({0, playerIndex == 0 ? 0.0f : 180.0f, 0});
}
