#pragma once
#include "engine/core/Ptr.h"
#include "engine/core/Value.h"

class LKNotification;
class LKNotificationGeneralReward;
class Mailbox;

// One mail: a message, or what brings a reward. MailManager keeps them, and MailTexts.h has the words that players see.
class MailData {
public:
    static MailData Read(const Value& record); // as the server lists it; throws a ValueError

    bool IsFetched() const { return !Sender.empty(); } // of one that was only announced nothing but date and custom data are known
    bool HasCustomData() const { return CustomData.IsMap(); }
    bool HasReward() const; // at least one
    bool IsClaimable() const { return HasReward() && !IsClaimed && !Sold; }
    bool IsIn(std::string_view category) const; // the mailbox of that name
    std::string CustomText(std::string_view key) const;
    std::string CustomDataUI() const { return CustomText("ui"); }
    bool CanReply() const { return false; }
    void SetBookmark(int x, int y, int k);
    // Its neighbours in its box, round and round; none when the box has let it go.
    Ptr<MailData> GetNext() const;
    Ptr<MailData> GetPrev() const;

    Ptr<LKNotification> Notice() const;               // what it is about; none for plain messages
    Ptr<LKNotificationGeneralReward> Rewards() const; // none when there is nothing to claim

    std::string Id;
    bool IsRead = false, IsFlagged = false, IsClaimed = false;
    std::string SrcId, Sender, Portrait, Subject, Body; // texts or text keys
    int64_t Date = 0;                                   // Unix milliseconds
    Value CustomData;                                   // a map, or null
    std::string Image, Deeplink, TextCTA;               // a path, where its button leads, and that button's text key
    int CoordX = 0, CoordY = 0, CoordK = 0;             // a place on the map
    bool HasBookmark = false;
    ::Mailbox* Mailbox = nullptr; // that holds it
    bool Sold = false;            // the belt or rune that it brought
};
