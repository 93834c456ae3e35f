#include "battle/hud/ScoutBoss_Battle_Dead_Popup.h"

#include "app/assets/ZQXResourceManager.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/fight/WrestlerFightController_R50.h"
#include "battle/hud/BattleHudControllerUI_R50.h"
#include "battle/hud/BattlePauseController.h"
#include "battle/hud/HudParts.h"
#include "battle/hud/NextBossAttackTooltipManager.h"
#include "battle/hud/ResurrectionPopup.h"
#include "battle/hud/ScoutBoss_Teammate_UIManager.h"
#include "battle/hud/ScoutBoss_TeammateTemplate_In_DeadPopup_Script.h"
#include "battle/rules/PlayerState.h"
#include "battle/session/BattleUIManager_R50.h"
#include "battle/session/LKGame_R50.h"
#include "core/EngineExtensions.h"
#include "core/EngineUtils.h"
#include "core/OptionalFields.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/animation/Animator.h"
#include "engine/animation/Tween.h"
#include "engine/scene/Instantiate.h"
#include "engine/system/Clock.h"
#include "engine/ui/Image.h"
#include "factions/boss/BossAbilityData.h"
#include "factions/boss/BossItem.h"
#include "factions/boss/lobby/FBRoomData_R53.h"
#include "factions/FactionEvents.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/text/ZQXText.h"
#include "ui/tweens/UITweenController.h"

using Popup = ScoutBoss_Battle_Dead_Popup;
using State = ScoutBoss_Teammmate_State;

static const Color kTooMuch(1, 0.58f, 0.6f);

DESCRIBE(BattleDeadControllerLoaderR53) { SCENE("BattleScene_R50"); }
DESCRIBE(ScoutBoss_Battle_Dead_Popup)
{
    FIELDS(teamVerticalLayoutSection, teammateTemplate, teamHorizontalLayoutSection, bossLevelText, bossNameText, bossHPText,
        damageValueText, bossImage, bossHPProgress, currentMoveImage, nextMoveImage, countDownText, reviveCostText, reviveSection,
        reviveBtn, countDownAnimator, nextBossAttackTooltipManager, nextBossAttackTooltip)
    FIELDS(bossbreakerTooltipSection, closeBossbreakerTooltipButton, bossbreakerTooltipText, bossbreakerTooltipTransform,
        barActionTimerSection, playerActionSection, bossActionSection, playerActionText, bossActionText, playerActionProgressBar,
        bossActionProgressBar, topSection, bottomSection, countdownSection)
    OPTIONAL_FIELDS(moveTypeImage, nextBossAttackArrow, ShowTween)
    BUTTONS(OnClickReviveButton, OnClickNextBossAttackButton, OnClickPauseButton, HideTeammateBossbreakTooltip)
}

Ref<Popup> Popup::Instance()
{
    if (BattleDeadControllerLoaderR53::Instance()) mInstance = BattleDeadControllerLoaderR53::Find();
    return mInstance;
}

void Popup::Listen(bool listen)
{
    using namespace ICMultiplayerEvent;
    const auto set = [listen](auto& event, auto listener) { listen ? event += listener : event -= listener; };
    set(onTeammateStateChanged, Bind(this, &Popup::OnUpdateTeammateState));
    set(onTeammateHPChanged, Bind(this, &Popup::OnTeammatesHealth));
    set(onUpdateTeammateHP, Bind(this, &Popup::OnUpdateTeammateHP));
    set(onBossHPChanged, Bind(this, &Popup::UpdateBossHP));
    set(onNextBossAttackChanged, Bind(this, &Popup::PopulateUINextBossAttack));
    set(onUpdateBossActionTimer, Bind(this, &Popup::PopulateUIBossActionTimer));
    set(onUpdatePlayerActionTimer, Bind(this, &Popup::PopulateUIPlayerActionTimer));
    set(onModifyPlayerActionTimer, Bind(this, &Popup::ModifyPlayerActionTimer));
}

void Popup::OnDestroyed() { Listen(false); }

void Popup::Populate()
{
    Listen(false);
    Listen(true);
    for (const Ref<Cell>& old : std::exchange(listTeammate, {}))
        if (old) DestroySoon(&old->GetObject());
    const Ref<BattleUIManager_R50> session = BattleUIManager_R50::Instance();
    if (session && teamVerticalLayoutSection && teammateTemplate)
        for (const Ptr<BossModePlayerInfo>& player : session->listPlayersInfo) {
            if (!player || IsLocalPlayer(player->PlayerID)) continue;
            const Ref<SceneObject> object = EngineExtensions::InstantiateAsChild(teamVerticalLayoutSection, teammateTemplate);
            object->SetActive(true);
            const Ref<Cell> cell = object->GetComponent<Cell>();
            if (!cell) continue;
            cell->Populate(this, player);
            listTeammate.Add(cell);
        }
    PopulateBoss();
    PopulateUINextBossAttack();
    const Ref<BattleHudControllerUI_R50> hud = BattleHudControllerUI_R50::Instance();
    if (hud && hud->HasActionTime()) PopulateUIPlayerActionTimer(hud->playerCountDownTime);
    else PopulateUIBossActionTimer(0);
    reviveCountDownTime = Clock::Real() + MiscParams::Instance().BossResurrectTimeLimit;
    const int cost = ResurrectionPopup::GetCost();
    Write(reviveCostText, Grouped(cost));
    if (reviveCostText && PlayerInfoScript::Resources().HardCurrency() < cost) reviveCostText->SetColor(kTooMuch); // its button is dead
    shouldCountDownTime = true;
    m_shownOffer = -1;
}

void Popup::DisplayTopSection(bool shouldShow)
{
    Switch(topSection, shouldShow);
    Switch(countdownSection, shouldShow);
}
void Popup::DisplayBottomSection(bool shouldShow) { Switch(bottomSection, shouldShow); }
void Popup::HideDeadPopup() { DestroySoon(&GetObject()); }
void Popup::ShowDeadPopup()
{
    if (!LKGame_R50::Instance() || LKGame_R50::Instance()->ReadyToPause()) PlayTween(ShowTween);
}
void Popup::OnClickPauseButton()
{
    if (const Ref<BattlePauseController> pause = BattlePauseController::Instance()) pause->ShowPauseMenu();
}

// ---- The teammates

void Popup::OnUpdateTeammateState(const std::string& playerId, int state)
{
    for (const Ref<Cell>& cell : listTeammate)
        if (cell && cell->playerInfo->PlayerID == playerId) cell->UpdateTeammateStateUI(State(state));
}

void Popup::OnTeammatesHealth(const Value& healths)
{
    for (const auto& [player, health] : healths.Map())
        for (const Ref<Cell>& cell : listTeammate)
            if (cell && cell->playerInfo->PlayerID == player)
                cell->UpdateHPBar(TFUtils::LoadInt(health, "HP", 0), TFUtils::LoadInt(health, "MAXHP", 0));
}

void Popup::OnUpdateTeammateHP()
{
    const Ref<BattleUIManager_R50> session = BattleUIManager_R50::Instance();
    for (const Ptr<BossModePlayerInfo>& player : session ? session->listPlayersInfo : List<Ptr<BossModePlayerInfo>>())
        for (const Ref<Cell>& cell : listTeammate)
            if (cell && player && cell->playerInfo->PlayerID == player->PlayerID) cell->playerInfo = player; // a reconnect makes new ones
    for (const Ref<Cell>& cell : listTeammate)
        if (cell) cell->UpdateHPBar(cell->playerInfo->CurrentHP, cell->playerInfo->MaxHP);
}

void Popup::ShowTeammateBossbreakTooltip(const Transform& icon, const std::string& description)
{
    Switch(bossbreakerTooltipSection, true);
    Switch(closeBossbreakerTooltipButton, true);
    Write(bossbreakerTooltipText, description);
    const Vector3 place = icon.GetPosition();
    if (bossbreakerTooltipTransform) bossbreakerTooltipTransform->SetPosition({GetTransform().GetPosition().x, place.y - 20, place.z});
}
void Popup::HideTeammateBossbreakTooltip()
{
    Switch(bossbreakerTooltipSection, false);
    Switch(closeBossbreakerTooltipButton, false);
}
bool Popup::IsTooltipShown() const { return bossbreakerTooltipSection && bossbreakerTooltipSection->IsActive(); }

// ---- The boss

void Popup::PopulateBoss()
{
    const Ref<LKGame_R50>& battle = LKGame_R50::Instance();
    const Ptr<BossItem> boss = battle && battle->fbRoomData ? battle->fbRoomData->bossItem : nullptr;
    if (!boss) return;
    Write(bossLevelText, ZQXLocalization::Fill("!!R53_BOSS_LEVEL", boss->Form->Diff));
    if (const Ptr<WrestlerItem> superstar = boss->BaseWrestlerItem()) {
        Write(bossNameText, superstar->Form->Name());
        if (bossImage) ZQXResourceManager::LoadOnDemandLooseTextureToImage(superstar->Form->PortraitTextureBig(), bossImage);
    }
    if (const Ptr<PlayerState> state = LKGame_R50::InRing(PlayerType::Opponent)) UpdateBossHP(state->HP(), boss->Form->HP);
}

void Popup::UpdateBossHP(int current, int max)
{
    Write(bossHPText, Grouped(current));
    if (bossHPProgress) bossHPProgress->SetFillAmount(max > 0 ? float(current) / float(max) : 0);
}

void Popup::PopulateUINextBossAttack()
{
    const Ref<BattleHudControllerUI_R50> hud = BattleHudControllerUI_R50::Instance();
    if (!hud) return;
    const List<Ptr<BossAbilityState>>& moves = hud->currentBossAbilitySet;
    const Ptr<BossAbilityData> move = RowOf(At(moves, hud->currentMoveIndex)), next = RowOf(At(moves, hud->currentMoveIndex + 1));
    Switch(nextMoveImage, bool(next));
    if (move && currentMoveImage) ZQXResourceManager::LoadOnDemandLooseTextureToImage(move->Icon, currentMoveImage);
    if (move && moveTypeImage) ZQXResourceManager::LoadOnDemandLooseTextureToImage(move->MoveStyleURL(), moveTypeImage);
    if (next && nextMoveImage) ZQXResourceManager::LoadOnDemandLooseTextureToImage(next->Icon, nextMoveImage);
    DisplayTotalBossDamage();
}

void Popup::DisplayTotalBossDamage()
{
    const Ref<BattleHudControllerUI_R50> hud = BattleHudControllerUI_R50::Instance();
    if (hud && !hud->currentBossAbilitySet.empty())
        Write(damageValueText, EngineUtils::FormatTruncateLargeNum(SumBossDamage(hud->currentBossAbilitySet, 0)));
}

void Popup::OnClickNextBossAttackButton()
{
    if (!nextBossAttackTooltipManager) return;
    const bool open = nextBossAttackTooltipManager->listMove.empty();
    open ? nextBossAttackTooltipManager->Populate() : nextBossAttackTooltipManager->RemoveAllChild();
    Switch(nextBossAttackTooltip, open);
    Switch(nextBossAttackArrow, open);
}

// ---- Clocks

void Popup::OnFrame()
{
    const Ref<LKGame_R50>& battle = LKGame_R50::Instance();
    if (battle && battle->isMatchOver) return HideDeadPopup();
    if (shouldCountDownTime) CountDownOffer();
    if (shouldCountDownPlayerTime) CountDownPlayerTime();
}

void Popup::CountDownOffer()
{
    const double left = reviveCountDownTime - Clock::Real();
    if (left <= 0) {
        Write(countDownText, ZQXLocalization::Get("!!ENDED"));
        shouldCountDownTime = false;
        for (const Ref<SceneObject>& part : {teamHorizontalLayoutSection, reviveSection, reviveBtn}) Switch(part, false);
    } else if (std::exchange(m_shownOffer, int(left)) != int(left)) {
        Write(countDownText, Grouped(int(left)));
        if (countDownAnimator) countDownAnimator->Play("AN_CountdownNumber");
    }
}

void Popup::CountDownPlayerTime()
{
    const double left = m_playerTimeEnds - Clock::Real();
    if (left <= 0) {
        if (playerActionProgressBar) playerActionProgressBar->SetFillAmount(0);
        Write(playerActionText, ZQXLocalization::Get("!!ENDED"));
        shouldCountDownPlayerTime = false;
    } else if (std::exchange(m_shownPlayerTime, int(left)) != int(left)) {
        Write(playerActionText, Grouped(int(left)));
    }
}

void Popup::RunPlayerBar(double remaining, double total)
{
    m_playerTimeEnds = Clock::Real() + remaining;
    shouldCountDownPlayerTime = true;
    m_shownPlayerTime = -1;
    Switch(playerActionText, true);
    Switch(playerActionProgressBar, true);
    Switch(bossActionText, false);
    Switch(bossActionProgressBar, false);
    Switch(playerActionSection, true);
    Switch(bossActionSection, false);
    Switch(barActionTimerSection, true);
    if (!playerActionProgressBar) return;
    Tween::Stop(playerActionProgressBar);
    playerActionProgressBar->SetFillAmount(total > 0 ? float(remaining / total) : 0);
    Tween::Fill(playerActionProgressBar, 0, float(remaining)).With(Ease::Linear).InRealTime();
}
void Popup::PopulateUIPlayerActionTimer(double seconds) { RunPlayerBar(seconds, seconds); }
void Popup::ModifyPlayerActionTimer(int remaining, int total) { RunPlayerBar(remaining, total); }

void Popup::PopulateUIBossActionTimer(int)
{
    shouldCountDownPlayerTime = false;
    Switch(bossActionText, true);
    Switch(bossActionProgressBar, true);
    Switch(playerActionSection, false);
    Switch(bossActionSection, true);
    Switch(barActionTimerSection, true);
}

// ---- Coming back

// The server has refused: the boss lets go of who stays down, and the popup, gone by now, comes back.
static void StayDown()
{
    const Ref<BattleHudControllerUI_R50> hud = BattleHudControllerUI_R50::Instance();
    const Ref<LKGame_R50>& battle = LKGame_R50::Instance();
    if (!hud || !battle || battle->isMatchOver) return;
    if (const Ref<WrestlerFightController_R50> fight = WrestlerFightController_R50::Instance()) fight->SetTriggerAnimBossOut(nullptr);
    hud->EndThrow();
    hud->playThrowAnimFlag = false;
    if (const Ref<Popup> popup = Popup::Instance()) {
        popup->Populate();
        popup->DisplayTopSection(true);
    }
}

void Popup::OnClickReviveButton()
{
    const Ref<LKGame_R50>& battle = LKGame_R50::Instance();
    if (!shouldCountDownTime || !battle || battle->isMatchOver || !ResurrectionPopup::AskServer(StayDown)) return;
    if (battle->battleHudController) battle->battleHudController->StopDeadPopupRoutine();
    shouldCountDownTime = false;
    HideDeadPopup();
}
