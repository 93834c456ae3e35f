#pragma once
#include "app/profile/LKPlayerData.h"
#include "core/Singleton.h"

class Text;

// What a ban means for the player: popups that close the game, or keep from chats and tournaments.
class UserSuspensionManager : public Singleton<UserSuspensionManager> {
    COMPONENT(UserSuspensionManager, Singleton<UserSuspensionManager>)
public:
    using BanStatus = LKPlayerData::BanStatus;
    using BanType = LKPlayerData::BanType;

    static constexpr std::string_view MailTitleLocalizationString = "!!BAN_TOOL_LOC_TITLE"; // the subject of mails about bans

    bool BlockOnlyIfPermaBanned();           // false once the player has been told
    bool BlockChatAccessIfRequested();       // true: must not chat
    bool BlockTournamentAccessIfRequested(); // false: must not enter
    bool PlayerBannedFromChat() const;
    bool PlayerBannedFromTournaments() const;

    std::string BanTitle() const;
    std::string BanBody() const;
    std::string MailTitle() const { return BanTitle(); }
    std::string MailBody() const { return BanBody(); }
    std::string BanTypeVerbose() const;
    static std::string ComputeBanTypeVerbose(BanType type);
    static std::string ComputeBanTitle(BanStatus status, BanType type);
    static std::string ComputeBanBody(BanStatus status, BanType type, const DateTime& end, const std::string& reason);

    // A tap on the text opens the page about bans.
    void AddEventTriggerForUrl(const Ref<Text>& text);
    void ClickExternalUrl();
    void ClearEventTrigger();
    void CloseApp();

    void OnFrame() override;

    bool mBanDialogNotShown = true;
    std::string ExternalUrl;

private:
    bool IsBannedNow(std::initializer_list<BanType> types) const;
    void ShowBanPopup(Callback<> onButton);

    Ref<Component> m_link; // on the popup's text
};
