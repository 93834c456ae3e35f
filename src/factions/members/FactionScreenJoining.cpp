// FactionScreen: in and out of a faction.
#include "factions/members/FactionScreen.h"

#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/FactionR23Util.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "data/ProfanityFilterData.h"
#include "engine/core/Text.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "factions/boss/lobby/FBLobbySocketManager.h"
#include "factions/FactionReports.h"
#include "factions/feud/FeudSocketManager.h"
#include "factions/home/FactionManager_r47.h"
#include "factions/members/AllianceData.h"
#include "factions/members/AllianceManager.h"
#include "factions/members/AllianceProcessResult.h"
#include "factions/members/FactionRequests.h"
#include "factions/members/FactionRoads.h"
#include "net/RequestBuilder.h"
#include "ui/PlaySound.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/popups/ToastController.h"

using Result = AllianceProcessResult;
static std::string Localized(std::string_view key) { return ZQXLocalization::Get(key); }

void FactionScreen::Tell(const char* title, const std::string& body, bool closes)
{
    const Callback<> close = closes ? Bind(this, [](FactionScreen& self) { self.CloseScreen(); }) : Callback<>();
    SimplePopupController::Instance()->ShowMessage(Localized(title), body, close);
}

// ---- Joining

void FactionScreen::LeaveFirst(Callback<> then)
{
    if (!AllianceManager::IsInFaction()) return then();
    const auto left = Bind(this, [then](FactionScreen& self, bool succeeded, const Value&) {
        self.bMenuActive = true;
        if (succeeded) then();
    });
    const Callback<> stays = Bind(this, [](FactionScreen& self) {
        self.bMenuActive = true;
        SimplePopupController::Instance()->ResetSpritePromptFaction();
    });
    FactionManager_r47::Instance()->LeaveFaction(left, stays);
}

void FactionScreen::OnClickJoin() { LeaveFirst(Bind(this, &FactionScreen::ShowConfirmNewFaction)); }

void FactionScreen::ShowConfirmNewFaction()
{
    SimplePopupController::Instance()->ShowPrompt(Localized("!!R433_ALLIANCE_CONFIRM_JOIN_TITLE"),
        ZQXLocalization::Fill("!!R433_ALLIANCE_CONFIRM_JOIN_BODY", Text::Literal(Alliance->Name)),
        Bind(this, &FactionScreen::ConfirmJoinFaction), Bind(this, &FactionScreen::GoBackToSearch), Localized("!!YES"), Localized("!!NO"));
}

void FactionScreen::ConfirmJoinFaction()
{
    AllianceManager::Instance()->IsNotBackPopupFaction = false;
    m_isEntering = true;
    const auto joined = [](bool succeeded, const Value&) {
        if (!succeeded) return;
        LKAnalyticsManager::TrackAllianceDataV2("Join");
        if (FBLobbySocketManager::HasInstance()) FBLobbySocketManager::Instance()->Init();
        if (FeudSocketManager::HasInstance()) FeudSocketManager::Instance()->Init();
    };
    Multiplayer::ExecuteWithBlocking(Multiplayer::JoinAlliance(Alliance->ID, joined));
}

// He has left his own faction for this one, and does not want it after all.
void FactionScreen::GoBackToSearch()
{
    if (!AllianceManager::IsInFaction() && std::exchange(AllianceManager::Instance()->IsNotBackPopupFaction, false))
        FactionRoads::OpenSearch();
}

void FactionScreen::OnclickCloseFaction()
{
    PlayErrorSound();
    Tell("!!ALLIANCE_JOIN_NOT_OPEN_TITLE", Localized("!!ALLIANCE_JOIN_NOT_OPEN_BODY"), /*closes=*/false);
}
void FactionScreen::OnShowLeagueRequireClicked()
{
    ToastController::ShowInformationalToast(Localized("!!R42_FACTION_LEAGUE_REQUIRMENT_NOT_MET"));
}

// ---- Asking to be let in

void FactionScreen::OnClickRequest() { LeaveFirst(Bind(this, &FactionScreen::ShowJoinRequest)); }

void FactionScreen::ShowJoinRequest()
{
    constexpr int kLongest = 140;
    SimplePopupController::Instance()->ShowInput(Localized("!!FACTION_JOIN_REQUEST_TITLE"), Bind(this, &FactionScreen::SendJoinRequest),
        Bind(this, &FactionScreen::GoBackToSearch), SimplePopupController::PopupPriority::Normal, Localized("!!CHAT_SEND"), {},
        SimplePopupController::InputFieldConfig{kLongest, Localized("!!FACTION_REQUEST_DEFAULT_TEXT")});
}

void FactionScreen::SendJoinRequest()
{
    const std::string text = SimplePopupController::Instance()->GetInputValue();
    if (Trim(text).empty()) return ShowJoinRequest();
    if (ProfanityFilterDataManager::Instance().ContainsProfanity(text)) {
        PlayErrorSound();
        return SimplePopupController::Instance()->ShowMessage(Localized("!!FACTION_JOIN_REQUEST_INVALID_TITLE"),
            Localized("!!FACTION_JOIN_REQUEST_INVALID_BODY"), Bind(this, &FactionScreen::ShowJoinRequest));
    }
    m_isEntering = true;
    Multiplayer::ExecuteWithBlocking(Multiplayer::ApplyToAlliance(Alliance->ID, text, Bind(this, &FactionScreen::OnApplied)));
}

void FactionScreen::OnApplied(bool succeeded, const Value&)
{
    if (!succeeded) return;
    LKAnalyticsManager::TrackAllianceDataV2("Invite Sent", {}, Alliance);
    ToastController::ShowInformationalToast(Localized("!!FACTION_JOIN_REQUEST_SENT"));
    PlayerInfoScript::Player().SaveJoinRequest(Alliance->ID);
    CloseScreen();
    GoBackToSearch();
}

void FactionScreen::OnClickRequestTooltip()
{
    const int64_t asked = PlayerInfoScript::Player().JoinRequestedFactions.Get(Alliance->ID);
    const int64_t left = asked + MiscParams::Instance().FactionJoinRequestBlockMin * 60 - TFUtils::EpochTime();
    UIToolTipController::Instance()->Show(&requestButton->GetObject(), requestButtonTimerTooltipConfig,
        ZQXLocalization::Fill(
            "!!FACTION_REQUEST_DAILY_LIMIT_TOOLTIPS", FactionR23Util::BuildSeasonDaysString(uint32_t(std::max<int64_t>(left, 0)))));
}

// ---- Leaving

void FactionScreen::OnClickQuit()
{
    if (std::exchange(bMenuActive, false)) LeaveFirst(nullptr);
}

// ---- How it went

void FactionScreen::OnProcessPlayerAlliance(Result result)
{
    const bool concernsRoles = result == Result::ErrorPermissionDenyed || result == Result::ErrorFactionRankFull;
    if (IsOwn() && concernsRoles) return OnRefused(result);
    if (result == Result::SuccessPlayerFactionInfo && IsOwn()) return Populate(AllianceManager::Instance()->PlayerAlliance);
    if (!m_isEntering) return;
    if (result == Result::SuccessJoinAlliance) return PlayerInfoScript::Instance()->SaveWP(); // the faction itself is still to come
    m_isEntering = false;
    if (result == Result::SuccessJoin) return FactionRoads::Welcome(AllianceManager::Instance()->PlayerAlliance->Name);
    if (result >= Result::Error) OnRefused(result);
}

void FactionScreen::OnRefused(Result result)
{
    static constexpr struct {
        Result result;
        const char *title, *body;
        bool closes;
    } kRefusals[] = {
        {Result::ErrorFactionIsRequestOnly, "!!ALLIANCE_JOIN_NOT_OPEN_TITLE", "!!ALLIANCE_JOIN_NOT_OPEN_BODY", true},
        {Result::ErrorFactionIsFull, "!!ALLIANCE_JOIN_FULL_TITLE", "!!ALLIANCE_JOIN_FULL_BODY", true},
        {Result::ErrorFactionRankFull, "!!ALLIANCE_RANK_FULL_TITLE", "!!ALLIANCE_RANK_FULL_BODY", false},
        {Result::ErrorFactionNotFound, "!!ALLIANCE_NOT_EXIST_TITLE", "!!ALLIANCE_NOT_EXIST_DESC", true},
        {Result::ErrorPermissionDenyed, "!!ALLIANCE_MOTD_DENY_TITLE", "", false},
    };
    if (result != Result::ErrorPermissionDenyed) PlayErrorSound();
    for (const auto& refusal : kRefusals)
        if (refusal.result == result) return Tell(refusal.title, *refusal.body ? Localized(refusal.body) : "", refusal.closes);
    Tell("!!ALLIANCE_REQUEST_DENIED_TITLE", Localized("!!ALLIANCE_REQUEST_DENIED_MESSAGE") + " " + Text::Literal(Alliance->Name) + ".",
        false);
}
