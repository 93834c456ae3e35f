#pragma once
#include "engine/core/List.h"
#include "engine/core/Ptr.h"

#include <string>
#include <string_view>

class MailData;

// The mails of one kind, the newest first.
class Mailbox {
public:
    static constexpr std::string_view Messages = "Inbox"; // the others bring rewards
    static constexpr std::string_view PVP = "PVP", FactionFeud = "FACTIONFEUD", FactionReward = "FACTIONREWARD", Invasion = "INVASION";
    static constexpr std::string_view VersusRewardBox = "VERSUS_REWARD", BeltRune = "BELT_RUNE", PotalIap = "PORTAL_IAP";
    static constexpr std::string_view BeltRuneFull = "BELT_RUNE_FULL", FactionBoss = "FACTIONBOSS"; // what found no room, and prizes

    explicit Mailbox(std::string_view category) : Category(category) {}
    Mailbox(const Mailbox&) = delete;
    ~Mailbox();

    void AddMail(const Ptr<MailData>& mail);
    void RemoveMail(const Ptr<MailData>& mail);
    void ReadMail(MailData& mail);
    Ptr<MailData> GetNext(const MailData& mail) const { return GetNeighbour(mail, 1); }
    Ptr<MailData> GetPrev(const MailData& mail) const { return GetNeighbour(mail, -1); }
    ::List<Ptr<MailData>> GetMails(const ::List<std::string>& ids) const;
    void OverrideList(::List<Ptr<MailData>> mails); // some of its own
    void ClearFetched();
    Ptr<MailData> LastFetched() const; // of those at the start that are fully known
    int CountUnread() const;

    bool HasNewMail() const { return NewMailCount > 0; }
    bool NeedsFetch() const { return HasNewMail() || (List.empty() && !FetchComplete); }

    const std::string Category; // its name
    ::List<Ptr<MailData>> List;
    int Unread = 0;
    int NewMailCount = 0;       // announced since it was last fetched
    bool FetchComplete = false; // the server has nothing more for it

private:
    Ptr<MailData> GetNeighbour(const MailData& mail, int step) const;
};
