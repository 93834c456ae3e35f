#include "app/assets/LowEndManager.h"
#include "app/assets/ZQXLODManager.h"
#include "app/assets/ZQXMemoryManager.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/startup/LoadingScreenController.h"
#include "app/startup/SlideShowController.h"
#include "battle/fight/AnimationBattleScene.h"
#include "battle/fight/WrestlerFightController_R50.h"
#include "battle/fight/WrestlerModel.h"
#include "battle/rules/PlayerState.h"
#include "battle/session/BattleConnectionManager_R50.h"
#include "battle/session/LKGame_R50.h"
#include "engine/animation/Animator.h"
#include "engine/render/Renderer.h"
#include "factions/boss/lobby/FBRoomData_R53.h"
#include "superstars/figures/FighterFigure.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/RequiredWrestlerData.h"
#include "superstars/rows/SkinVisualData.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/WrestlerData.h"
#include "tutorial/TutorialController.h"

// ---- Bundles

void LKGame_R50::UnloadWrestlers()
{
    const bool keepsRequired = TutorialController::IsFTUEComplete();
    for (const Ptr<PlayerState>& combatant : AllPlayers) {
        const Ptr<WrestlerItem> wrestler = combatant ? combatant->Wrestler : nullptr;
        if (!wrestler || !wrestler->EquipedSkinVisual) continue;
        if (keepsRequired && RequiredWrestlerDataManager::Instance().IsRequiredWrestler(wrestler->Form)) continue;
        wrestler->EquipedSkinVisual->UnloadCharacterAssetBundle();
    }
}

// ---- One model

Ref<WrestlerModel> LKGame_R50::MakeModel(const Ptr<WrestlerItem>& wrestler, PlayerType side)
{
    if (disableBattleCamera) return &SceneObject::Make(wrestler->Template()).AddComponent<WrestlerModel>(); // nobody sees it
    if (!wrestler_animator && AnimationBattleScene::Instance() && AnimationBattleScene::Instance()->StyleOverrideController)
        wrestler_animator = AnimationBattleScene::Instance()->StyleOverrideController->Copy();
    return WrestlerModel::Load(*wrestler, &wrestlerFightController->WrestlerSpawnPoints[size_t(side)]->GetObject(), wrestler_animator);
}

Ref<WrestlerModel> LKGame_R50::LoadWrestler(const Ptr<WrestlerItem>& wrestler, int team, int playerIndex)
{
    if (!wrestler || !wrestler->Form || !wrestlerFightController) return nullptr;
    const Ref<WrestlerModel> model = MakeModel(wrestler, ToPlayerType(team));
    if (!model) return nullptr;
    if (model->animator) model->animator->SetFloat("Idle_Type", float(team));
    const auto enter = [&](List<Ref<WrestlerModel>>& models) {
        if (playerIndex >= 0 && playerIndex < models.Count()) models[size_t(playerIndex)] = model;
        else models.Add(model);
    };
    enter(wrestlerFightController->AllWrestlers);
    enter(wrestlerFightController->WrestlersByType[size_t(team)]);
    return model;
}

// At ringside, on the user's side.
Ref<WrestlerModel> LKGame_R50::LoadWrestlerFB(const Ptr<WrestlerItem>& wrestler)
{
    return wrestler && wrestler->Form && wrestlerFightController ? MakeModel(wrestler, PlayerType::User) : nullptr;
}

void LKGame_R50::EnableWrestlerRenderers(const Ref<WrestlerModel>& model, bool enable)
{
    if (!model) return;
    for (const Ref<Renderer>& renderer : model->GetComponentsBelow<Renderer>(Inactive::Include)) renderer->SetComponentEnabled(enable);
}

// ---- All of them

Routine LKGame_R50::LoadWrestlerModels()
{
    UnloadWrestlers();
    if (const Ref<ZQXMemoryManager>& memory = ZQXMemoryManager::Instance())
        co_await memory->UnloadUnusedAssetsCoroutine("LoadWrestlerModels");
    if (wrestlerFightController) {
        co_await LoadCombatants();
        if (BattleConnectionManager_R50::IsBossBattleMode() && !ZQXLODManager::IsLowEndDevice()) co_await LoadTeammates();
        co_await wrestlerFightController->LoadArena();
        wrestlerFightController->LoadRuntimeAbilityAnimations();
        wrestlerFightController->LoadRuntimeIdleAnimations();
        wrestlerFightController->StartRoutine(wrestlerFightController->LoadRuntimeVictoryAnimations());
        wrestlerFightController->InitAbilityProp();
        for (const List<Ref<WrestlerModel>>& team : wrestlerFightController->WrestlersByType)
            for (size_t partner = 1; partner < team.size(); ++partner) EnableWrestlerRenderers(team[partner], false);
    }
    if (ZQXLODManager::IsLowEndDevice()) LowEndManager::Instance()->InitDelayed(0.2f);
    co_await Seconds(0.2);
    co_await Until([] { return !SlideShowController::Instance() || SlideShowController::Instance()->IsNextSceneReady; });
    co_await Until([] { return !LoadingScreenController::Instance() || LoadingScreenController::Instance()->ReadyToMoveForward; });
}

Routine LKGame_R50::LoadCombatants()
{
    WrestlerFightController_R50& fight = *wrestlerFightController;
    fight.AllWrestlers.clear();
    fight.Wrestlers = {{}, {}};
    fight.WrestlersByType = {{}, {}};
    for (size_t i = 0; i < AllPlayers.size(); ++i) {
        const Ptr<PlayerState> combatant = AllPlayers[i];
        if (!combatant || !combatant->Wrestler) continue;
        co_await WrestlerModel::LoadBundles(combatant->Wrestler);
        const size_t side = size_t(combatant->Type);
        const Ref<WrestlerModel> model = LoadWrestler(combatant->Wrestler, int(side), int(i));
        fight.PopulateAbilityAnimationList(combatant);
        if (!model) continue;
        if (!fight.Wrestlers[side]) fight.Wrestlers[side] = model;
        else if (model->animator) model->animator->Play("Empty_Reset");
    }
}

Routine LKGame_R50::LoadTeammates()
{
    listTeammateFB.clear();
    listTeammateFBId.clear();
    listTeammateFBSkinVisualId.clear();
    if (!fbRoomData) co_return;
    for (const auto& [id, slot] : fbRoomData->slotsData) {
        if (!slot || slot->ID == PlayerInfoScript::Player().ID) continue;
        listTeammateFBId.Add(slot->ssID);
        listTeammateFBSkinVisualId.Add(slot->equippedSkinVisualID);
    }
    for (size_t i = 0; i < listTeammateFBId.size(); ++i) {
        const auto wrestler = New<WrestlerItem>(listTeammateFBId[i], 0);
        if (!wrestler->Form) continue;
        if (!listTeammateFBSkinVisualId[i].empty()) wrestler->EquipSkin(listTeammateFBSkinVisualId[i]);
        co_await WrestlerModel::LoadBundles(wrestler);
        const Ref<WrestlerModel> model = LoadWrestlerFB(wrestler);
        if (!model) continue;
        const float row = float(i); // behind the one who fights, in their corner
        const Vector3 corner{-0.75f - 0.5f * row, 0, 1.5f + 0.3f * row};
        if (const Ref<FighterFigure> figure = model->GetComponent<FighterFigure>()) figure->WaitAt(corner);
        if (model->animator) {
            model->animator->SetFloat("Faction_Boss_Index", float(i + 1));
            model->animator->SetTrigger("FBRingSide");
        }
        listTeammateFB.Add(model);
    }
}
