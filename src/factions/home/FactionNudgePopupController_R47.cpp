#include "factions/home/FactionNudgePopupController_R47.h"

#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "data/ProfanityFilterData.h"
#include "engine/core/Text.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Text.h"
#include "factions/home/FactionLifeRequests.h"
#include "factions/home/FactionNudgeWarningPopupController_R47.h"
#include "factions/home/NudgeType.h"
#include "factions/members/AllianceData.h"
#include "factions/members/AllianceManager.h"
#include "factions/members/AllianceUserData.h"
#include "factions/members/FactionRosterController.h"
#include "net/RequestBuilder.h"
#include "ui/popups/Tell.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

using Nudge = FactionNudgePopupController_R47;
using Choice = FactionNudgeSelectMembers_R47;

DESCRIBE(FactionNudgePopupController_R47)
{
    TEMPLATE("Prefabs/frontEnd_faction_nudge_r47");
    FIELDS(popupTitleTxt, totalBodyCharTxt, totalTitleCharTxt, bodyInput, titleInput, sendBtn, selectBtn, tabRoot)
    BUTTONS(OnTapSendMessages, OnTapSelectMembers)
    OPERATIONS(OnTabAll, OnTabSome)
}
DESCRIBE(FactionNudgeSelectMembers_R47)
{
    TEMPLATE("Prefabs/frontEnd_faction_nudge_select_r47");
    FIELDS(rosterController, sendTxt, unavailable)
    BUTTONS(OnClickSend)
}

static std::string Clean(const std::string& text) { return ProfanityFilterDataManager::Instance().ReplaceProfanity(text); }
static void TellSentToFaction() { Toast("!!R47_FACTION_LETTER_TOAST"); }

// ---- The way here

bool Nudge::IsResting(uint32_t countdown) { return countdown >= TFUtils::EpochTimeUint(); }

void Nudge::Warn(uint32_t countdown)
{
    UIManager::Instance()->QueuePush(FactionNudgeWarningPopupController_R47::templateName,
        New<ScreenInfo>(ScreenInfo{{FactionNudgeWarningPopupController_R47::SCREEN_KEY, countdown}}));
}

void Nudge::Open(const Ptr<AllianceUserData>& member, Callback<bool> sent, Ptr<FactionMemberTileData> row)
{
    if (IsResting(member->NudgeCountdown)) return Warn(member->NudgeCountdown);
    if (!row) row = New<FactionMemberTileData>();
    row->UserData = member;
    UIManager::Instance()->QueuePush(
        "frontEnd_faction_nudge_r47", New<ScreenInfo>(ScreenInfo{{"FactionNudgeScreen", row}, {"SendNudgeCallback", std::move(sent)}}));
}

// ---- Writing

void Nudge::Setup()
{
    bodyInput->SetLimit(BODY_CHAR_LIMIT);
    titleInput->SetLimit(TITLE_CHAR_LIMIT);
    const Callback<const std::string&> count = Bind(this, [](Nudge& self, const std::string&) { self.CountLetters(); });
    bodyInput->changed += count;
    titleInput->changed += count;
}

Routine Nudge::PushRoutine(Ptr<ScreenInfo> info)
{
    shouldClose = m_isSending = false;
    tileData = info ? info->TryGet<Ptr<FactionMemberTileData>>("FactionNudgeScreen") : nullptr;
    OnSendNudgeComplete = info ? info->TryGet<Callback<bool>>("SendNudgeCallback") : nullptr;
    allianceData = info ? info->TryGet<Ptr<AllianceData>>("FactionData") : nullptr;
    rosterController = info ? info->TryGet<Ref<FactionRosterController>>("FactionMember") : nullptr;
    Write(popupTitleTxt, tileData ? ZQXLocalization::Fill("!!R47_FACTION_NUDGE_TITLE", Text::Literal(tileData->UserData->Name))
                                  : ZQXLocalization::Get("!!FACTION_MASS_MESSAGING_TITLE"));
    for (const Ref<InputField>& field : {bodyInput, titleInput}) field->SetText("");
    Switch(tabRoot, bool(allianceData));
    ShowMode(false);
    CountLetters();
    co_await UIScreen::PushRoutine(info);
}

void Nudge::ShowMode(bool choosesMembers)
{
    Switch(sendBtn, !choosesMembers);
    Switch(selectBtn, choosesMembers);
}
void Nudge::CountLetters()
{
    Write(totalBodyCharTxt, ZQXLocalization::Fill("!!R47_FACTION_NUDGE_CHARACTER", TextLength(bodyInput->GetText()), BODY_CHAR_LIMIT));
    Write(totalTitleCharTxt, Grouped(TextLength(titleInput->GetText())) + "/" + Grouped(TITLE_CHAR_LIMIT));
}

static bool IsComplete(const std::string& subject, const std::string& body)
{
    if (!Trim(subject).empty() && !Trim(body).empty()) return true;
    UIManager::Instance()->QueuePush(FactionNudgeWarningPopupController_R47::templateName);
    return false;
}

void Nudge::OnTapSendMessages()
{
    if (m_isSending || !IsComplete(titleInput->GetText(), bodyInput->GetText())) return;
    m_isSending = true;
    const std::string subject = Clean(titleInput->GetText()), body = Clean(bodyInput->GetText());
    const MessageCallback sent = Bind(this, [](Nudge& self, bool isSent, const Value&) { self.OnSent(isSent); });
    const Ptr<TFServerOp> request = tileData
                                        ? Multiplayer::SendFactionNudge({tileData->UserData->Id}, subject, body, NudgeType::nudge_cd, sent)
                                        : Multiplayer::SyndicateSendMessage(subject, body, sent);
    Multiplayer::ExecuteWithBlocking(request->AlsoIfLost());
}

void Nudge::OnSent(bool isSent)
{
    m_isSending = false;
    if (tileData && tileData->rosterController) tileData->rosterController->UpdateTileAfterSendNudge();
    if (isSent) CloseScreen();
    if (isSent && !tileData) TellSentToFaction();
    if (OnSendNudgeComplete) OnSendNudgeComplete(isSent);
}

void Nudge::OnTapSelectMembers()
{
    if (!IsComplete(titleInput->GetText(), bodyInput->GetText())) return;
    UIManager::Instance()->QueuePush("frontEnd_faction_nudge_select_r47",
        New<ScreenInfo>(ScreenInfo{{"NudgeTitle", titleInput->GetText()}, {"NudgeBody", bodyInput->GetText()},
            {"NudgeController", Ref(this)}, {"FactionData", allianceData}}));
}

void Nudge::OnFocus()
{
    if (std::exchange(shouldClose, false)) {
        if (rosterController) rosterController->UpdateTileAfterSendNudge();
        CloseScreen();
    }
    UIScreen::OnFocus();
}

// ---- Choosing

Routine Choice::PushRoutine(Ptr<ScreenInfo> info)
{
    title = info->TryGet<std::string>("NudgeTitle");
    body = info->TryGet<std::string>("NudgeBody");
    nudgePopupController = info->TryGet<Ref<Nudge>>("NudgeController");
    allianceData = info->TryGet<Ptr<AllianceData>>("FactionData");
    userIDs.clear();
    m_isSending = false;
    Populate();
    co_await UIScreen::PushRoutine(info);
}
Routine Choice::PopRoutine()
{
    rosterController->OnSelectedMember = nullptr;
    co_await UIScreen::PopRoutine();
}

void Choice::Populate()
{
    Write(sendTxt, userIDs.empty() ? ZQXLocalization::Get("!!CHAT_SEND") : ZQXLocalization::Fill("!!R47_SEND_MESS", userIDs.Count()));
    if (!allianceData) return;
    rosterController->OnSelectedMember = Bind(this, &Choice::OnSelected);
    rosterController->SetNudgeID("CLEAR_DATA");
    for (const std::string& id : userIDs) rosterController->SetNudgeID(id);
    rosterController->refreshRosterList(allianceData);
}

// "AVAILABLE" and "UNAVAILABLE" tell whether there is anybody to choose.
void Choice::OnSelected(const std::string& memberId)
{
    if (memberId == "AVAILABLE" || memberId == "UNAVAILABLE") return Switch(unavailable, memberId == "UNAVAILABLE");
    const bool isMember = AllianceManager::IsInFaction() && AllianceManager::Instance()->PlayerAlliance->MemberIds.Contains(memberId);
    if (!userIDs.Remove(memberId) && isMember) userIDs.Add(memberId); // who leaves is told, too
    rosterController->SetNudgeID(memberId);
    Write(sendTxt, userIDs.empty() ? ZQXLocalization::Get("!!CHAT_SEND") : ZQXLocalization::Fill("!!R47_SEND_MESS", userIDs.Count()));
}

void Choice::OnClickSend()
{
    if (userIDs.empty())
        return UIManager::Instance()->QueuePush(FactionNudgeWarningPopupController_R47::templateName,
            New<ScreenInfo>(ScreenInfo{{FactionNudgeWarningPopupController_R47::BODY_KEY, std::string("!!R47_FACTION_WARNING_BODY_3")}}));
    if (std::exchange(m_isSending, true)) return;
    const Ptr<TFServerOp> request =
        Multiplayer::SendFactionNudge(userIDs, Clean(title), Clean(body), NudgeType::mass_nudge_cd, Bind(this, &Choice::OnSent));
    Multiplayer::ExecuteWithBlocking(request->AlsoIfLost());
}

void Choice::OnSent(bool isSent, const Value&)
{
    m_isSending = false;
    if (!isSent) {
        if (AllianceManager::IsInFaction()) allianceData = AllianceManager::Instance()->PlayerAlliance; // somebody may have left
        userIDs.clear();
        return Populate();
    }
    TellSentToFaction();
    // Those who got none are still chosen.
    userIDs.RemoveIf([](const std::string& id) {
        const Ptr<AllianceUserData> member = AllianceManager::Instance()->GetAllianceUserData(id);
        return !member || Nudge::IsResting(member->MassNudgeCountdown);
    });
    if (!userIDs.empty()) return Populate();
    if (nudgePopupController) nudgePopupController->shouldClose = true;
    CloseScreen();
}
