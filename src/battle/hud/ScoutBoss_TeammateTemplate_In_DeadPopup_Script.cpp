#include "battle/hud/ScoutBoss_TeammateTemplate_In_DeadPopup_Script.h"

#include "app/assets/ZQXResourceManager.h"
#include "battle/hud/AbilityTeammateScript_R53.h"
#include "battle/hud/BattleHudControllerUI_R50.h"
#include "battle/hud/BossBreakerStateManager.h"
#include "battle/hud/HudParts.h"
#include "battle/hud/ScoutBoss_Battle_Dead_Popup.h"
#include "battle/hud/ScoutBoss_Teammate_UIManager.h"
#include "battle/session/BattleUIManager_R50.h"
#include "core/ZQXLocalization.h"
#include "engine/ui/Image.h"
#include "factions/boss/BossBreakerItem.h"
#include "factions/boss/lobby/FBRoomData_R53.h"
#include "superstars/rows/AbilityData.h"
#include "superstars/rows/SkinVisualData.h"
#include "superstars/rows/WrestlerData.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/text/ZQXText.h"

using Cell = ScoutBoss_TeammateTemplate_In_DeadPopup_Script;
using State = ScoutBoss_Teammmate_State;

DESCRIBE(ScoutBoss_TeammateTemplate_In_DeadPopup_Script)
{
    FIELDS(SSImage, bossbreakerTimerImage, bossbreakerImage, hpProgressBarValue, defeatedImage, disconnectedImage, connectingImage,
        grayImage, bossbreakerGrayImage, objBossbreaker, SSHPText, listMoveScripts)
    BUTTONS(OnClickBossbreakerMoveImage)
}

static std::string PortraitOf(const BossModePlayerInfo& player, const Ptr<FBRoomSlotData_R53>& slot)
{
    const Ptr<SkinVisualData> skin = slot ? SkinVisualDataManager::Instance().GetData(slot->equippedSkinVisualID) : nullptr;
    if (skin && !skin->PortraitTextureBig().empty()) return skin->PortraitTextureBig();
    const Ptr<WrestlerData> row = WrestlerDataManager::Instance().GetData(player.SSID);
    return row ? row->PortraitTextureBig() : "";
}

void Cell::Populate(const Ref<ScoutBoss_Battle_Dead_Popup>& popup, const Ptr<BossModePlayerInfo>& player)
{
    popupScript = popup;
    playerInfo = player;
    const Ptr<FBRoomSlotData_R53> slot = RoomSlotOf(player->PlayerID);
    if (const std::string portrait = PortraitOf(*player, slot); SSImage && !portrait.empty())
        ZQXResourceManager::LoadOnDemandLooseTextureToImage(portrait, SSImage);

    m_breaker = slot ? BossBreakerDataManager::Instance().GetData(slot->bossbreakerID) : nullptr;
    m_breakerLevel = slot ? slot->bossbreakerLevel : 0;
    Switch(objBossbreaker, bool(m_breaker));
    if (m_breaker && bossbreakerImage) ZQXResourceManager::LoadOnDemandLooseTextureToImage(m_breaker->icon(), bossbreakerImage);
    for (int i = 0; i < player->AbilitySet.Count(); ++i)
        if (const Ptr<AbilityData> move = AbilityDataManager::Instance().GetData(player->AbilitySet[size_t(i)]);
            move && At(listMoveScripts, i))
            listMoveScripts[size_t(i)]->Populate(move);

    const Ref<BattleHudControllerUI_R50> hud = BattleHudControllerUI_R50::Instance();
    bossBreakerStateUI = hud ? hud->bossBreakerStateManager->GetBossBreakerStateUI(player->PlayerID) : nullptr;
    if (bossBreakerStateUI) {
        bossBreakerStateUI->onProgressChanged += Bind(this, &Cell::OnBreakerProgress);
        bossBreakerStateUI->onStateChanged += Bind(this, &Cell::OnBreakerReady);
        OnBreakerReady(bossBreakerStateUI->isReady);
    }
    UpdateTeammateStateUI(State(player->BossBattleState));
    UpdateHPBar(player->CurrentHP, player->MaxHP);
}

void Cell::OnDestroyed()
{
    if (!bossBreakerStateUI) return;
    bossBreakerStateUI->onProgressChanged -= Bind(this, &Cell::OnBreakerProgress);
    bossBreakerStateUI->onStateChanged -= Bind(this, &Cell::OnBreakerReady);
}

void Cell::OnBreakerProgress(float progress)
{
    if (bossbreakerTimerImage) bossbreakerTimerImage->SetFillAmount(progress);
}
void Cell::OnBreakerReady(bool isReady) { Switch(bossbreakerGrayImage, !isReady); }

void Cell::UpdateTeammateStateUI(State state)
{
    const bool isAway = state == State::INIT || state == State::DISCONNECT;
    Switch(defeatedImage, state == State::DEFEATED);
    Switch(disconnectedImage, isAway);
    Switch(connectingImage, state == State::SETUP);
    Switch(grayImage, state != State::ALIVE);
}

void Cell::UpdateHPBar(int currentHP, int maxHP)
{
    Write(SSHPText, Grouped(currentHP));
    if (hpProgressBarValue) hpProgressBarValue->SetFillAmount(maxHP > 0 ? float(currentHP) / float(maxHP) : 0);
}

void Cell::OnClickBossbreakerMoveImage()
{
    if (!popupScript) return;
    if (popupScript->IsTooltipShown()) return popupScript->HideTeammateBossbreakTooltip();
    if (!m_breaker || !bossbreakerImage) return;
    const Ptr<BossBreakerTriggerScriptData> script = BossBreakerStateUI::GetPrimaryTriggerScriptData(m_breaker, m_breakerLevel);
    popupScript->ShowTeammateBossbreakTooltip(bossbreakerImage->GetTransform(), script ? script->Desc() : "");
}
