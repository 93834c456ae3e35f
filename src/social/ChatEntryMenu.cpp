#include "social/ChatEntryMenu.h"

#include "app/home/BottomMenuController.h"
#include "app/home/MenuType.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerName.h"
#include "app/profile/PlayerRequests.h"
#include "app/profile/UserSuspensionManager.h"
#include "app/startup/ICWaitIndicator.h"
#include "core/InputLock.h"
#include "core/ZQXLocalization.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "factions/members/AllianceManager.h"
#include "factions/members/FactionPlayerProfileController.h"
#include "net/ICMultiplayer.h"
#include "net/NetworkReports.h"
#include "social/ChatChannel.h"
#include "social/ChatChannelManager.h"
#include "social/ChatReports.h"
#include "ui/popups/SimplePopupController.h"

using Entry = SimplePopupController::NewButtonContext;

static constexpr float kPause = 0.5f; // s: the menu is gone by then

void ChatEntryMenu::Open(const Ptr<ChatEntryInfo>& entry, const SceneObject& line, const Choices& choices)
{
    const Ref<SimplePopupController> popup = SimplePopupController::Instance();
    if (!popup || entry->isUser) return;
    const bool isMember = AllianceManager::Instance() && AllianceManager::Instance()->GetAllianceUserData(entry->UDID);
    const bool isBanned = UserSuspensionManager::Instance() && UserSuspensionManager::Instance()->PlayerBannedFromChat();
    List<Entry> entries;
    const auto add = [&](const char* text, Entry::ButtonColor color, Callback<> act) {
        entries.Add({ZQXLocalization::Get(text), std::move(act), color});
    };
    if (isMember && (choices.onlyLooks || !isBanned))
        add("!!BUTTON_VIEW", Entry::ButtonColor::Green, [=] { ShowProfile(*entry, choices.isApplication); });
    if (!choices.onlyLooks && !isBanned) {
        if (isMember && choices.showsFaction)
            add("!!NAV_TITLE_ALLIANCE", Entry::ButtonColor::Green, [] { BottomMenuController::Instance()->OnClickAllianceMenu(); });
        if (PlayerInfoScript::Player().IsUserBlocked(entry->UDID))
            add("!!UNBLOCK", Entry::ButtonColor::Green, [=] { PlayerInfoScript::Player().UnblockUser(entry->UDID); });
        else add("!!BLOCK", Entry::ButtonColor::Red, [=] { Block(*entry); });
        add("!!REPORT", Entry::ButtonColor::Red, [=] { Report(entry); });
    }
    if (entries.empty()) return;
    const RectTransform::Corners corners = line.GetRectTransform().GetWorldCorners();
    popup->ShowNewContext((corners.topLeft + corners.topRight) * 0.5f, entries);
}

void ChatEntryMenu::ShowProfile(const ChatEntryInfo& entry, bool isApplication)
{
    if (AllianceManager::IsInFaction())
        FactionPlayerProfileController::OpenPlayerProfile(entry.UDID, AllianceManager::Instance()->PlayerAlliance, isApplication);
}

// ---- Whom the player does not want to hear any more

static Routine Tell(std::string title, std::string body)
{
    {
        const InputLock::Hold lock;
        co_await Seconds(kPause);
    }
    if (SimplePopupController::Instance()) SimplePopupController::Instance()->ShowMessage(title, body);
}

void ChatEntryMenu::Block(const ChatEntryInfo& entry)
{
    PlayerInfoScript::Player().BlockUser(entry.UDID, entry.UserName);
    ICMultiplayer::Instance()->StartRoutine(Tell(ZQXLocalization::Fill("!!USER_BLOCK_ONBLOCKED_TITLE", Text::Literal(entry.UserName)),
        ZQXLocalization::Get("!!USER_BLOCK_ONBLOCKED_MESSAGE")));
}

static Routine SendReport(Ptr<ChatEntryInfo> entry)
{
    struct Answer {
        std::optional<bool> isAccepted;
    };
    const Ptr<Answer> answer = New<Answer>();
    const Ref<ChatChannelManager>& channels = ChatChannelManager::Instance();
    const std::string room = channels ? channels->GetChannel(ChatChannelType::GLOBAL)->channelName() : "";
    {
        const ICWaitIndicator::Hold ring;
        Multiplayer::ReportChat(room, *entry, [answer](bool success, const Value&) { answer->isAccepted = success; })
            ->AlsoIfLost()
            ->Execute();
        co_await Until([answer] { return answer->isAccepted.has_value(); });
    }
    if (!*answer->isAccepted) {
        const std::string title = ZQXLocalization::Get("!!WARNING_CONNECTIONERROR"),
                          body = ZQXLocalization::Get("!!WARNING_CONNECTIONERROR_DESC");
        LKAnalyticsManager::TrackErrorNotification("no_connection", "", title, body);
        SimplePopupController::Instance()->ShowPrompt( // the server may also have refused it, each time anew
            title, body, [entry] { ChatEntryMenu::Report(entry); }, nullptr, ZQXLocalization::Get("!!BUTTON_RETRY"),
            ZQXLocalization::Get("!!BUTTON_CANCEL"));
        co_return;
    }
    const LKPlayerData& player = PlayerInfoScript::Player();
    PlayerInfoScript::Player().BlockUser(entry->UDID, entry->UserName);
    LKAnalyticsManager::TrackChatReportEvent(entry->UserName, NameAmongOthers(player), entry->TimestampSubmissionMS, entry->Message);
    co_await Tell(ZQXLocalization::Get("!!USER_BLOCK_ONREPORT_TITLE"),
        ZQXLocalization::Fill("!!USER_BLOCK_ONREPORT_MESSAGE", Text::Literal(entry->UserName)));
}

void ChatEntryMenu::Report(const Ptr<ChatEntryInfo>& entry) { ICMultiplayer::Instance()->StartRoutine(SendReport(entry)); }
