#include "battle/hud/ScoutBoss_Teammate_UIManager.h"

#include "app/assets/ZQXResourceManager.h"
#include "battle/hud/BattleHudControllerUI_R50.h"
#include "battle/hud/BossBreakerStateManager.h"
#include "battle/hud/HudParts.h"
#include "battle/session/BattleMessages.h"
#include "battle/session/BattleUIManager_R50.h"
#include "battle/session/LKGame_R50.h"
#include "battle/session/StepFields.h"
#include "core/TFUtils.h"
#include "engine/animation/Animator.h"
#include "engine/core/Json.h"
#include "engine/core/Numbers.h"
#include "engine/ui/Image.h"
#include "engine/ui/MeshEffect.h"
#include "engine/ui/Text.h"
#include "factions/boss/BossBreakerItem.h"
#include "factions/boss/lobby/FBRoomData_R53.h"
#include "factions/FactionEvents.h"
#include "superstars/rows/WrestlerData.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

using State = ScoutBoss_Teammmate_State;
using Teammate = ScoutBoss_TeammateTemplate_Script;
using Team = ScoutBoss_Teammate_UIManager;

DESCRIBE(ScoutBoss_TeammateTemplate_Script)
{
    FIELDS(superstarImage, healthBarProgress, bossbreakerMoveImage, bossbreakerTimerProgressImage, bossbreakerGrayImage,
        requestedArrowImage, healthBarSection, defeatedIcon, disconnectedIcon, connectingIcon, objBossbreaker, vfxRequest, vfxRequested,
        requestText, requestedText, vfxBBGlowPortrait, bossbreakerActiveRoot, bossbreakerAnimator, glowPotraitAnimator, bgFrames,
        reconnectTimeLeft)
    BUTTONS(OnClickTeammate)
}
DESCRIBE(ScoutBoss_Teammate_UIManager) { FIELDS(teamHorizontalLayoutSection, teamMemberTemplate) }

static const List<Ptr<BossModePlayerInfo>>& Players() { return BattleUIManager_R50::Instance()->listPlayersInfo; }
static bool IsLocal(const BossModePlayerInfo& player) { return IsLocalPlayer(player.PlayerID); }

// ---- One of them

void Teammate::Populate(const Ptr<BossModePlayerInfo>& player, bool shouldShowHPBar)
{
    playerID = player->PlayerID;
    if (const Ptr<WrestlerData> row = WrestlerDataManager::Instance().GetData(player->SSID))
        ZQXResourceManager::LoadOnDemandLooseTextureToImage(row->PortraitTextureODL(), superstarImage);

    if (const Ptr<FBRoomSlotData_R53> slot = RoomSlotOf(playerID)) {
        const Ptr<BossBreakerData> breaker = BossBreakerDataManager::Instance().GetData(slot->bossbreakerID);
        Switch(objBossbreaker, bool(breaker));
        if (breaker) ZQXResourceManager::LoadOnDemandLooseTextureToImage(breaker->icon(), bossbreakerMoveImage);
    }
    if (bossbreakerAnimator) bossbreakerAnimator->SetComponentEnabled(true);
    UpdateTeammateStateUI(State(player->BossBattleState));

    OnDisabled(); // it may have shown somebody else
    const Ref<BattleHudControllerUI_R50> hud = BattleHudControllerUI_R50::Instance();
    bossBreakerStateUI = hud ? hud->bossBreakerStateManager->GetBossBreakerStateUI(playerID) : nullptr;
    if (bossBreakerStateUI) {
        bossBreakerStateUI->onProgressChanged += Bind(this, &Teammate::OnBreakerProgress);
        bossBreakerStateUI->onStateChanged += Bind(this, &Teammate::OnBreakerReady);
        OnBreakerReady(bossBreakerStateUI->isReady);
    }
    if (shouldShowHPBar) UpdateHPBar(player->CurrentHP, player->MaxHP);
    else Switch(healthBarSection, false);
}

void Teammate::OnDisabled()
{
    if (!bossBreakerStateUI) return;
    bossBreakerStateUI->onProgressChanged -= Bind(this, &Teammate::OnBreakerProgress);
    bossBreakerStateUI->onStateChanged -= Bind(this, &Teammate::OnBreakerReady);
}

void Teammate::UpdateTeammateStateUI(State state)
{
    teammmate_State = state;
    if (IsDefined(state)) {
        const bool isAway = state == State::INIT || state == State::DISCONNECT;
        Switch(defeatedIcon, state == State::DEFEATED);
        Switch(connectingIcon, state == State::SETUP);
        Switch(disconnectedIcon, isAway);
        EnableGrayScaleBgFrames(isAway);
    }
    if (state != State::ALIVE) ShowBreaker(BreakerLook::Charges);
    else if (bossBreakerStateUI && bossBreakerStateUI->isReady) ShowBreaker(BreakerLook::Ready);
}

void Teammate::EnableGrayScaleBgFrames(bool enable)
{
    for (const Ref<MeshEffect>& frame : bgFrames)
        if (frame) frame->SetComponentEnabled(enable);
}

void Teammate::UpdateHPBar(int currentHP, int maxHP)
{
    if (!healthBarProgress) return;
    const float share = maxHP > 0 ? float(currentHP) / float(maxHP) : 0;
    healthBarProgress->SetFillAmount(share);
    healthBarProgress->SetColor(share > 0.2f ? Color(0.25f, 0.75f, 0.44f, 1) : Color(0.9f, 0.28f, 0.3f, 1));
}

// ---- Its boss breaker

void Teammate::OnBreakerProgress(float progress)
{
    if (bossbreakerTimerProgressImage) bossbreakerTimerProgressImage->SetFillAmount(progress);
}

void Teammate::OnBreakerReady(bool isReady) { ShowBreaker(isReady ? BreakerLook::Ready : BreakerLook::Charges); }

void Teammate::ShowBreaker(BreakerLook look)
{
    if (look != BreakerLook::Charges && teammmate_State != State::ALIVE) return;
    if (look == BreakerLook::Ready && isRequested) return;
    Switch(vfxRequest, look == BreakerLook::Ready);
    Switch(requestText, look == BreakerLook::Ready);
    Switch(vfxRequested, look == BreakerLook::Requested);
    Switch(requestedText, look == BreakerLook::Requested);
    Switch(requestedArrowImage, look == BreakerLook::Requested);
    Switch(bossbreakerGrayImage, look == BreakerLook::Charges);
    const bool wasRequested = std::exchange(isRequested, look == BreakerLook::Requested);
    if (!bossbreakerAnimator || (look == BreakerLook::Requested && wasRequested)) return;
    bossbreakerAnimator->Play(look == BreakerLook::Charges ? "Idle"
                              : look == BreakerLook::Ready ? "AN_BossBreakerTeammate_Full"
                                                           : "AN_BossBreakerTeammate_Requested");
}

void Teammate::OnClickTeammate()
{
    const Ref<BattleHudControllerUI_R50> hud = BattleHudControllerUI_R50::Instance();
    if (!hud || !bossBreakerStateUI || !bossBreakerStateUI->isReady || teammmate_State != State::ALIVE || isRequested) return;
    hud->SendEventMessage(UserActions::PingBBTeammate, playerID);
    ShowBreaker(BreakerLook::Requested);
}

void Teammate::ShowBBVFXGlowPortrait(float delay)
{
    m_glow.Stop();
    m_glow = StartRoutine(Glow(delay));
}

Routine Teammate::Glow(float delay)
{
    co_await Seconds(delay);
    if (!vfxBBGlowPortrait) co_return;
    vfxBBGlowPortrait->SetActive(true);
    if (glowPotraitAnimator) glowPotraitAnimator->SetTrigger("GlowPortrait");
    co_await Seconds(1);
    Switch(vfxBBGlowPortrait, false);
}

// ---- How long it may stay away

void Teammate::SetReconnectTimeLeft(int endTime)
{
    timeToDisconnect = TFUtils::EpochToDateTime(endTime);
    isReconnecting = true;
}

void Teammate::OnFrame()
{
    if (!isReconnecting) return;
    const int left = ToInt((timeToDisconnect - TFUtils::BattleServerTimeUtc()).TotalSeconds());
    if (left < 0 || left == previousTimeLeft) return;
    previousTimeLeft = left;
    Write(reconnectTimeLeft, left == 0 ? "" : Grouped(left) + "s");
}

// ---- All of them

void Team::PopulateAllTeammatesInfo(const List<Ptr<BossModePlayerInfo>>& players)
{
    Empty(teamHorizontalLayoutSection);
    listTeammate.clear();
    if (players.empty()) return;
    GetObject().SetActive(true);
    if (!teamHorizontalLayoutSection || !teamMemberTemplate) return;
    for (const Ptr<BossModePlayerInfo>& player : players) {
        if (!player || IsLocal(*player)) continue;
        const Ref<Teammate> teammate = Instantiate(teamMemberTemplate, teamHorizontalLayoutSection)->GetComponent<Teammate>();
        if (!teammate) continue;
        teammate->Populate(player, true);
        listTeammate.Add(teammate);
    }
    UpdateTeamInAction();
}

bool Team::AreAllTeammatesDead() const
{
    return !Players().Any([](const Ptr<BossModePlayerInfo>& player) { return player && !IsLocal(*player) && player->CurrentHP > 0; });
}

bool Team::IsAnyoneConnected() const
{
    return listTeammate.Any([](const Ref<Teammate>& teammate) { return teammate && teammate->teammmate_State != State::DISCONNECT; });
}

Ref<Teammate> Team::Find(std::string_view playerId) const
{
    return listTeammate.Find([&](const Ref<Teammate>& teammate) { return teammate && teammate->playerID == playerId; });
}

void Team::UpdateTeamInAction()
{
    const Ref<LKGame_R50> game = LKGame_R50::Instance();
    if (const Ref<BattleHudControllerUI_R50> hud = BattleHudControllerUI_R50::Instance())
        hud->shouldShowTeamInActionSection = !AreAllTeammatesDead() && game && !game->isMatchOver;
}

// ---- Steps

void Team::UpdateTeammateState(const std::string& data, Completion<> done)
{
    const StepFields fields(data);
    if (fields.Count() == 2) {
        const std::string& id = fields.Text(0);
        const int state = fields.Int(1);
        for (const Ptr<BossModePlayerInfo>& player : Players())
            if (player && player->PlayerID == id) player->BossBattleState = state;
        if (const Ref<Teammate> teammate = Find(id)) teammate->UpdateTeammateStateUI(State(state));
        ICMultiplayerEvent::onTeammateStateChanged(id, state);
    }
    done();
}

static void SetHealth(std::string_view id, int hp, int maxHP)
{
    for (const Ptr<BossModePlayerInfo>& player : Players()) {
        if (!player || player->PlayerID != id) continue;
        player->CurrentHP = hp;
        player->MaxHP = maxHP;
    }
}

void Team::UpdateTeammateHPBar(const std::string& data, Completion<> done)
{
    const Value health = Json::Parse(data);
    for (const Ref<Teammate>& teammate : listTeammate) {
        if (!teammate || !health.Map().Contains(teammate->playerID)) continue;
        const Value& own = health[teammate->playerID];
        const int hp = TFUtils::LoadInt(own, "HP", 0), maxHP = TFUtils::LoadInt(own, "MAXHP", 0);
        teammate->UpdateHPBar(hp, maxHP);
        SetHealth(teammate->playerID, hp, maxHP);
        UpdateTeamInAction();
    }
    ICMultiplayerEvent::onTeammateHPChanged(health);
    done();
}

void Team::UpdateSingleTeammateHP(const std::string& data, Completion<> done)
{
    const StepFields fields(data);
    if (fields.Count() > 2) {
        if (const Ref<Teammate> teammate = Find(fields.Text(0))) {
            teammate->UpdateHPBar(fields.Int(1), fields.Int(2));
            SetHealth(fields.Text(0), fields.Int(1), fields.Int(2));
            ICMultiplayerEvent::onUpdateTeammateHP();
        }
    }
    done();
}
