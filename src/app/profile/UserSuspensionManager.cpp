#include "app/profile/UserSuspensionManager.h"

#include "app/profile/PlayerInfoScript.h"
#include "core/Language.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Text.h"
#include "engine/input/PointerEvent.h"
#include "engine/scene/Instantiate.h"
#include "engine/system/App.h"
#include "engine/system/Device.h"
#include "engine/ui/Text.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/text/DayText.h"

// Makes a text a link, for as long as it sits there.
class BanLink : public Component, public PointerDownHandler, public PointerUpHandler {
    COMPONENT(BanLink, Component)
public:
    void OnPointerDown(PointerEvent&) override {} // only who takes the press is told of its end
    void OnPointerUp(PointerEvent&) override { UserSuspensionManager::Instance()->ClickExternalUrl(); }
};
DESCRIBE(BanLink) {}

DESCRIBE(UserSuspensionManager) { SCENE("SpindleStartUpScene", Lasting::ThroughLoads); }

using BanType = LKPlayerData::BanType;
static constexpr auto kChatBans = {BanType::ChatOnly, BanType::TournamentAndChat};
static constexpr auto kTournamentBans = {BanType::TournamentOnly, BanType::TournamentAndChat};

static bool Covers(std::initializer_list<BanType> types)
{
    const LKPlayerData& player = PlayerInfoScript::Player();
    return player.UserBanned && std::find(types.begin(), types.end(), player.UserBanStatus) != types.end();
}

void UserSuspensionManager::OnFrame()
{
    if (mBanDialogNotShown) mBanDialogNotShown = BlockOnlyIfPermaBanned();
}

bool UserSuspensionManager::IsBannedNow(std::initializer_list<BanType> types) const
{
    const LKPlayerData& player = PlayerInfoScript::Player();
    return player.PlayerDataLoaded && Covers(types) && TFUtils::ServerTimeUtc() <= player.UserBannedUntil;
}

void UserSuspensionManager::ShowBanPopup(Callback<> onButton)
{
    using Priority = SimplePopupController::PopupPriority;
    const Ref<SimplePopupController> popup = SimplePopupController::Instance();
    if (!popup) return;
    popup->ShowMessage(BanTitle(), BanBody(), std::move(onButton), ZQXLocalization::Get("!!BUTTON_OK"), Priority::QuitButton);
    AddEventTriggerForUrl(popup->Body);
}

bool UserSuspensionManager::BlockOnlyIfPermaBanned()
{
    const Ref<PlayerInfoScript>& profile = PlayerInfoScript::Instance();
    if (!profile || !profile->ShouldShowBannedPopup() || !SimplePopupController::Instance()) return true;
    ShowBanPopup(Bind(this, &UserSuspensionManager::CloseApp));
    mBanDialogNotShown = false;
    return false;
}
bool UserSuspensionManager::BlockChatAccessIfRequested()
{
    const bool isBanned = IsBannedNow(kChatBans);
    if (isBanned) ShowBanPopup(Bind(this, &UserSuspensionManager::ClearEventTrigger));
    return isBanned;
}
bool UserSuspensionManager::BlockTournamentAccessIfRequested()
{
    const bool isBanned = IsBannedNow(kTournamentBans);
    if (isBanned) ShowBanPopup(Bind(this, &UserSuspensionManager::ClearEventTrigger));
    return !isBanned;
}
bool UserSuspensionManager::PlayerBannedFromChat() const { return Covers(kChatBans); }
bool UserSuspensionManager::PlayerBannedFromTournaments() const { return Covers(kTournamentBans); }

// ---- Texts

std::string UserSuspensionManager::BanTitle() const
{
    const LKPlayerData& player = PlayerInfoScript::Player();
    return ComputeBanTitle(player.UserBanType, player.UserBanStatus);
}
std::string UserSuspensionManager::BanBody() const
{
    const LKPlayerData& player = PlayerInfoScript::Player();
    return ComputeBanBody(player.UserBanType, player.UserBanStatus, player.UserBannedUntil, player.UserBanReason);
}
std::string UserSuspensionManager::BanTypeVerbose() const { return ComputeBanTypeVerbose(PlayerInfoScript::Player().UserBanStatus); }

std::string UserSuspensionManager::ComputeBanTypeVerbose(BanType type)
{
    switch (type) {
    case BanType::EntireApp: return ZQXLocalization::Get("!!BAN_TOOL_STATUS_APP");
    case BanType::TournamentOnly: return ZQXLocalization::Get("!!BAN_TOOL_STATUS_PVP");
    case BanType::ChatOnly: return ZQXLocalization::Get("!!BAN_TOOL_STATUS_CHAT");
    case BanType::TournamentAndChat: return ZQXLocalization::Get("!!BAN_TOOL_STATUS_PVP_CHAT");
    default: return "Not Banned";
    }
}

std::string UserSuspensionManager::ComputeBanTitle(BanStatus status, BanType type)
{
    std::string kind;
    if (type == BanType::TournamentOnly) kind = "TOURNEY_";
    else if (type == BanType::ChatOnly) kind = "CHAT_";
    else if (type == BanType::TournamentAndChat) kind = "CHAT_TOURNEY_";
    return ZQXLocalization::Get("!!BAN_TOOL_CONTACT_TITLE_" + kind + (status == BanStatus::PermaBan ? "BAN" : "SUSPEND"));
}

std::string UserSuspensionManager::ComputeBanBody(BanStatus status, BanType type, const DateTime& end, const std::string& reason)
{
    std::string body =
        ZQXLocalization::Get(status == BanStatus::PermaBan ? "!!BAN_TOOL_CONTACT_BODY_BAN" : "!!BAN_TOOL_CONTACT_BODY_SUSPEND");
    body = ReplaceAll(body, "{{ban_type}}", ComputeBanTypeVerbose(type));
    body = ReplaceAll(body, "{{ban_length}}", DayText(end) + ", " + end.ToText("HH:mm"));
    return ReplaceAll(body, "{{ban_reason}}", reason.empty() ? "" : reason + "\n\n");
}

// ---- The page about bans

void UserSuspensionManager::AddEventTriggerForUrl(const Ref<Text>& text)
{
    ClearEventTrigger();
    if (!text) return;
    m_link = &text->GetObject().AddComponent<BanLink>();
    ExternalUrl = ZQXLocalization::Get("!!BAN_TOOL_CONTACT_FAQ_URL");
}
void UserSuspensionManager::ClickExternalUrl()
{
    if (!ExternalUrl.empty()) Device::OpenUrl(ExternalUrl);
}
void UserSuspensionManager::ClearEventTrigger()
{
    DestroySoon(m_link);
    m_link = nullptr;
}
void UserSuspensionManager::CloseApp() { App::Quit(); }
