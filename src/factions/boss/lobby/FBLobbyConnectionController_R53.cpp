#include "factions/boss/lobby/FBLobbyConnectionController_R53.h"

#include "app/profile/GameStateData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/startup/SceneFlowManager.h"
#include "battle/BattleReports.h"
#include "battle/session/BattleConnectionManager_R50.h"
#include "battle/session/BattleMessages.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "factions/boss/lobby/FBLobbyManager_R53.h"
#include "factions/boss/lobby/FBLobbySocketManager.h"
#include "factions/boss/lobby/FBLobbyUI_R53.h"
#include "superstars/model/WrestlerItem.h"
#include "ui/PlaySound.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/popups/Tell.h"
#include "ui/popups/WarningPopup_R53.h"
#include "ui/stack/ScreenInfo.h"
#include "ui/stack/UIManager.h"

DESCRIBE(FBLobbyConnectionController_R53) { SCENE("FrontEndScene"); }

void FBLobbyConnectionController_R53::OnClickStartBattleR53()
{
    const Ptr<WrestlerItem> fighter = PlayerInfoScript::State().PlayerWrestlers[0];
    if (!fighter || fighter->IsInjured()) {
        FBLobbyManager_R53::Instance()->startedRoomID.clear(); // the room can be left, or start later
        PlayErrorSound();
        return SimplePopupController::Instance()->ShowMessage(
            ZQXLocalization::Get("!!PRE_MATCH_WRESTLER_INJURED"), ZQXLocalization::Get("!!PRE_MATCH_WRESTLER_INJURED_DESC"), true);
    }
    PlayerInfoScript::Resources().SetCurrentWrestler(fighter, 0, /*skipJQVSVerification=*/true);
    Expect(/*needsWarning=*/false);
    SendEventMessage(ServerActions::Connect, BattleConnectionManager_R50::BattleType::BossMode);
}

// ---- Two things have to happen

void FBLobbyConnectionController_R53::Expect(bool needsWarning)
{
    m_stage = Stage::Waiting;
    m_isConnected = false;
    m_isConfirmed = !needsWarning;
    m_countdown.Stop();
    m_limit.Stop();
    m_limit = StartRoutine(GiveUpLater());
    if (needsWarning) m_countdown = StartRoutine(ConfirmLater());
    else m_ring = std::make_unique<ICWaitIndicator::Hold>();
}

// Another popup may take the place of the warning.
Routine FBLobbyConnectionController_R53::ConfirmLater()
{
    co_await RealSeconds(float(MiscParams::Instance().FBStartBattleWarningCountdown));
    Confirm();
}

void FBLobbyConnectionController_R53::Confirm()
{
    if (m_stage != Stage::Waiting || std::exchange(m_isConfirmed, true)) return;
    if (!m_isConnected) m_ring = std::make_unique<ICWaitIndicator::Hold>();
    Enter();
}

void FBLobbyConnectionController_R53::OnConnected(const BusMessage& message)
{
    if (m_stage != Stage::Waiting) return; // another battle
    if (!message.data.Get<bool>(true)) {
        SendEventMessage(ServerActions::ReceiveClose, true);
        return Fail("!!R53_OUT_OF_TIME");
    }
    m_isConnected = true;
    Enter();
}

void FBLobbyConnectionController_R53::Enter()
{
    if (!m_isConnected || !m_isConfirmed) return;
    m_stage = Stage::Loading;
    m_limit.Stop();
    StartRoutine(LoadBattle());
}

Routine FBLobbyConnectionController_R53::LoadBattle()
{
    co_await Seconds(0.1);
    FBLobbyManager_R53::ReleaseSuperstars();
    if (const Ref<FBLobbySocketManager>& socket = FBLobbySocketManager::Instance()) socket->Close();
    SceneFlowManager::LoadBattleScene();
    m_ring.reset();
    m_stage = Stage::None;
}

// ---- When the battle can't be reached

Routine FBLobbyConnectionController_R53::GiveUpLater()
{
    constexpr float kLongestWait = 30; // s
    co_await RealSeconds(kLongestWait);
    if (m_stage != Stage::Waiting) co_return;
    SendEventMessage(ServerActions::ReceiveClose, true);
    Fail("!!R53_OUT_OF_TIME");
}

void FBLobbyConnectionController_R53::Fail(std::string_view text)
{
    m_stage = Stage::None;
    m_countdown.Stop();
    m_limit.Stop();
    m_ring.reset();
    Tell("!!ERROR", text);
    FBLobbyManager_R53::Instance()->OnBattleMissed();
}

void FBLobbyConnectionController_R53::OnError(const BusMessage& message)
{
    if (m_stage != Stage::Waiting) return;
    LKAnalyticsManager::TrackBattleConnectSocketErrorEvent(
        message.data.Get<std::string>(""), BattleConnectionManager_R50::Instance()->GetBattleServerAddress());
    Fail("!!SERVER_RESPONSE_REQUEST_TIMEOUT");
}

void FBLobbyConnectionController_R53::OnClosed(const BusMessage&)
{
    if (m_stage == Stage::Waiting) Fail("!!SERVER_RESPONSE_REQUEST_TIMEOUT");
}

void FBLobbyConnectionController_R53::OnEnabled()
{
    using Self = FBLobbyConnectionController_R53;
    AddListener<ServerActions>({{ServerActions::Connected, Bind(this, &Self::OnConnected)},
        {ServerActions::Error, Bind(this, &Self::OnError)}, {ServerActions::Close, Bind(this, &Self::OnClosed)}});
}
void FBLobbyConnectionController_R53::OnDisabled()
{
    RemoveAllListener();
    m_ring.reset();
}

// ---- The warning

void FBLobbyUI_R53::ShowWarningStartBattle()
{
    const auto config = New<WarningPopupConfig>();
    config->title = ZQXLocalization::Get("!!R53_NOTIFICATION");
    config->desc = ZQXLocalization::Get("!!R53_FB_START_BATTLE_WARNING");
    config->spriteAlternative = WarningPopup_R53::IconSpriteType::FactionBoss;
    config->timeRemaining = MiscParams::Instance().FBStartBattleWarningCountdown;
    config->closeScreenCallback = [] {
        if (const Ref<FBLobbyConnectionController_R53>& way = FBLobbyConnectionController_R53::Instance()) way->Confirm();
    };
    UIManager::Instance()->QueuePush("warning_popup_r53", New<ScreenInfo>(ScreenInfo{{"config", config}}));
}
