#include "battle/hud/BattleHudControllerUI_R50.h"

#include "battle/board/BattleScoreProgressHUD_R49.h"
#include "battle/fight/WrestlerFightController_R50.h"
#include "battle/hud/BattleTeamInActionControllerR53.h"
#include "battle/hud/HudParts.h"
#include "battle/hud/ScoutBoss_Battle_Dead_Popup.h"
#include "battle/hud/ScoutBoss_Teammate_UIManager.h"
#include "battle/hud/TeammateDealDamageToBossScript_R53.h"
#include "battle/session/BattleSteps.h"
#include "battle/session/BattleUIManager_R50.h"
#include "battle/session/LKGame_R50.h"
#include "battle/session/StepFields.h"
#include "core/EngineExtensions.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/core/Numbers.h"
#include "engine/core/Random.h"
#include "superstars/rows/AbilityData.h"
#include "superstars/rows/WrestlerData.h"
#include "ui/popups/WarningPopup_R53.h"
#include "ui/stack/ScreenInfo.h"
#include "ui/stack/UIManager.h"

using Hud = BattleHudControllerUI_R50;

static const StepPresenters s_steps({
    {Steps::UpdateTeammateState, &Hud::UpdateTeammateState},
    {Steps::UpdateTeammateHPBar, &Hud::UpdateTeammateHPBar},
    {Steps::OnTeammateResurrect, &Hud::UpdateSingleTeammateHP},
    {Steps::UpdateTeamBreakShield, &Hud::UpdateTeamBreakShield},
});

// ---- What the server tells of them

void Hud::PopulateTeammateData(const List<Ptr<BossModePlayerInfo>>& players, Completion<> done)
{
    if (teammateListUIManager) teammateListUIManager->PopulateAllTeammatesInfo(players);
    done();
}

void Hud::UpdateTeammateState(const std::string& data, Completion<> done)
{
    if (teammateListUIManager) teammateListUIManager->UpdateTeammateState(data, std::move(done));
}

void Hud::UpdateTeammateHPBar(const std::string& data, Completion<> done)
{
    if (teammateListUIManager) teammateListUIManager->UpdateTeammateHPBar(data, std::move(done));
}

void Hud::UpdateSingleTeammateHP(const std::string& data, Completion<> done)
{
    if (teammateListUIManager) teammateListUIManager->UpdateSingleTeammateHP(data, std::move(done));
}

Ref<TeammateDealDamageToBossScript_R53> Hud::SpawnTeammateDamage(const BossModePlayerInfo& player, std::string& portrait)
{
    const Ref<SceneObject> card = At(teammateDealDamageVfx, player.teammateDmgVFXIndex);
    if (!card || !dealDamageVfxRoot) return nullptr;
    const Ptr<WrestlerData> row = WrestlerDataManager::Instance().GetData(player.SSID);
    portrait = row ? row->PortraitTextureODL() : "temp";
    return EngineExtensions::InstantiateAsChild(dealDamageVfxRoot, card)->GetComponent<TeammateDealDamageToBossScript_R53>();
}

void Hud::UpdateTeamBreakShield(const std::string& data, Completion<> done)
{
    const StepFields fields(data);
    int amount = 0, gem = 0;
    if (fields.Count() >= 3 && !IsLocalPlayer(fields.Text(2)) && TryParseNumber(fields.Text(0), amount) &&
        TryParseNumber(fields.Text(1), gem)) {
        const Ptr<BossModePlayerInfo> player = BattleUIManager_R50::Instance()->listPlayersInfo.Find(
            [&](const Ptr<BossModePlayerInfo>& one) { return one && one->PlayerID == fields.Text(2); });
        std::string portrait;
        if (const Ref<TeammateDealDamageToBossScript_R53> card = player ? SpawnTeammateDamage(*player, portrait) : nullptr)
            card->InitShield(GemType(gem), amount, portrait);
    }
    done();
}

// ---- The player's superstar is beaten: the boss pins it, teammates may go on, the player may pay to come back

void Hud::UpdateDeadPopupUI(bool allowRevive, Completion<> done)
{
    const Ref<WrestlerFightController_R50> fight = WrestlerFightController_R50::Instance();
    if (std::exchange(playThrowAnimFlag, true)) return done();
    isPlayingThrowAnim = true;
    if (const Ref<BattleTeamInActionControllerR53> popup = BattleTeamInActionControllerR53::Instance()) popup->HideTeamInActionPopup();
    if (fight) {
        fight->SetTriggerAnimBossDefeat(true);
        TriggerWrestlerAnim("Pin", PlayerType::Opponent, float(Random::Between(1, fight->PinVariationCount)), -1);
    }
    DeadPopupRoutine.Stop();
    DeadPopupRoutine = StartRoutine(ShowDefeat(allowRevive, std::move(done)));
}

Routine Hud::ShowDefeat(bool allowRevive, Completion<> done)
{
    const bool mayRevive = allowRevive && teammateListUIManager && !teammateListUIManager->AreAllTeammatesDead();
    co_await Seconds(4);
    if (const Ref<ScoutBoss_Battle_Dead_Popup> popup = mayRevive ? ScoutBoss_Battle_Dead_Popup::Instance() : nullptr) {
        popup->Populate();
        popup->DisplayBottomSection(true);
    }
    done();
    co_await Seconds(mayRevive ? MiscParams::Instance().BossResurrectTimeLimit : 0.5);
    if (const Ref<WrestlerFightController_R50> fight = WrestlerFightController_R50::Instance()) fight->SetTriggerAnimBossOut(nullptr);
    co_await Seconds(1.5);
    EndThrow();
    if (const Ref<ScoutBoss_Battle_Dead_Popup> popup = mayRevive ? ScoutBoss_Battle_Dead_Popup::Instance() : nullptr)
        popup->DisplayTopSection(true);
}

void Hud::EndThrow()
{
    isPlayingThrowAnim = false;
    if (lkGame) lkGame->onThrowAnimEnd = true; // the end of the match waits for it
}

void Hud::StopDeadPopupRoutine() { DeadPopupRoutine.Stop(); }

void Hud::ForceEndThrowAnim()
{
    if (!isPlayingThrowAnim) return;
    DeadPopupRoutine.Stop();
    StartRoutine(CutDefeatShort());
}

Routine Hud::CutDefeatShort()
{
    if (lkGame && lkGame->isWinBossBattle) BreakPinned(PlayerType::User, nullptr);
    else if (const Ref<WrestlerFightController_R50> fight = WrestlerFightController_R50::Instance()) fight->SetTriggerAnimBossOut(nullptr);
    co_await Seconds(1.5);
    EndThrow();
}

void Hud::TriggerWrestlerAnim(const std::string& triggerName, PlayerType player, float variation, int tier, const Ptr<AbilityData>& data)
{
    const Ref<WrestlerFightController_R50> fight = WrestlerFightController_R50::Instance();
    if (!fight) return;
    fight->SetAttackerVariationToCamera(float(player));
    fight->PlayWrestlerAnims(triggerName, player, variation, tier, data);
    if (triggerName.find("Pin_Break") != std::string::npos && fight->IsPinBossDefeat) fight->SetTriggerAnimBossDefeat(false);
}

// ---- Leaving for an invitation

void Hud::ShowQuitBattleConfirmPopup(const std::string& title, const std::string& desc, Callback<> confirmQuitAction, Callback<> stayAction)
{
    using Popup = WarningPopup_R53;
    const Ptr<WarningPopupConfig> config = New<WarningPopupConfig>();
    config->showCloseButton = false;
    config->title = title;
    config->desc = desc;
    config->spriteAlternative = Popup::IconSpriteType::Missing;
    config->buttonLeftConfig = New<WarningPopupButtonConfig>(WarningPopupButtonConfig{.text = ZQXLocalization::Get("!!BUTTON_CANCEL"),
        .spriteAlternative = Popup::ButtonSpriteType::Red,
        .audioClipAlternative = Popup::AudioClipType::OK_Repopulate,
        .callback = std::move(stayAction)});
    config->buttonRightConfig = New<WarningPopupButtonConfig>(WarningPopupButtonConfig{.text = ZQXLocalization::Get("!!R55_BUTTON_YES"),
        .spriteAlternative = Popup::ButtonSpriteType::Green,
        .audioClipAlternative = Popup::AudioClipType::OK_Repopulate,
        .callback = Bind(this,
            [confirmQuitAction](Hud& self) {
                confirmQuitAction();
                self.StartRoutine(self.KeepWarningUntilMatchEnds());
            }),
        .closeScreenOnClick = false});
    UIManager::Instance()->QueuePush("warning_popup_r53", New<ScreenInfo>(ScreenInfo{{"config", config}}));
}

// The question stays, and does nothing more, until the battle has heard of it.
Routine Hud::KeepWarningUntilMatchEnds()
{
    const Ref<WarningPopup_R53> popup = UIManager::Instance()->TryGetScreen<WarningPopup_R53>();
    if (popup && popup->config) {
        popup->config->ignoreBackButton = true;
        for (const Ptr<WarningPopupButtonConfig>& button : {popup->config->buttonLeftConfig, popup->config->buttonRightConfig}) {
            if (!button) continue;
            button->closeScreenOnClick = false;
            button->callback = nullptr;
        }
    }
    co_await Until([this] { return !lkGame || lkGame->matchOverPauseLock; });
    if (popup) popup->CloseScreen();
}

void Hud::OnQuitBattleConfirm()
{
    if (!lkGame) return;
    for (const Ptr<PlayerState>& combatant : lkGame->UserPlayers) {
        if (!combatant) continue;
        combatant->SetShieldToZero();
        combatant->SetHP(0);
    }
    lkGame->DontResurrect(OutcomeTrigger::quit, true);
}

// ---- Battles for points

void Hud::AddScore(int score, bool isUniversalRule)
{
    if (battleScoreProgressScript) battleScoreProgressScript->AddScore(score, isUniversalRule);
}
