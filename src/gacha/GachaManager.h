#pragma once
#include "core/Singleton.h"
#include "engine/core/DateTime.h"
#include "engine/core/Event.h"
#include "engine/core/List.h"
#include "net/TFServerOp.h"

#include <optional>

class GachaEventData;
class GachaEventStatus;
class LKAnalyticsTransaction;
class RewardEntry;

// What the server tells of one gacha.
struct GachaDetailInfo {
    std::string ID;
    bool isNew = false, isAvailable = false;
    int requiredSpins = 0;
    int64_t timestamp = 0;
    int claimed = 0;
    List<std::string> rewardList; // "SoftCurrency:500"
};

// Pulls: the server draws, and this keeps what the last one has brought, for the screens.
//
//     GachaManager::Instance()->OpenGacha(status, /*useToken*/ true, 10, /*guaranteed*/ 0, Bind(this, &PullScreen::OnPulled));
//
// When the callback runs, RewardEntries are there; none after a refusal or a lost reply.
class GachaManager : public Singleton<GachaManager> {
    COMPONENT(GachaManager, Singleton<GachaManager>)
public:
    // The callback always runs, with false when no reply will come.
    void OpenGacha(const Ptr<GachaEventStatus>& event, bool useToken, int64_t amount, int amountGuaranteed, MessageCallback done);
    bool HasRewards() const { return !RewardEntries.empty(); }
    // A new superstar before the second ones of its group. Returns the same list.
    static List<Ptr<RewardEntry>>& ArrangeRewardOrder(List<Ptr<RewardEntry>>& entries);
    static bool IsSufficientGachaToken(); // for a pull from anything that is open

    static Ptr<GachaDetailInfo> Exist(std::string_view eventID); // none until the details have come
    // Asked of the server once in 100 seconds; in between the callback gets success at once. It always runs.
    static void GetGachaDetails(MessageCallback done);
    static bool KnowsToday(); // each day's first question brings a ticket, so yesterday's details are not enough
    static bool OpenDetails(const Ptr<GachaEventData>& event); // shows its page; false without details

    // ---- The last pull
    Ptr<GachaEventStatus> GachaEvent;
    bool UseToken = false; // paid in the gacha's own currency
    int64_t Amount = 0;    // of pulls
    List<Ptr<RewardEntry>> RewardEntries;
    Ptr<LKAnalyticsTransaction> LastAnalyticsTransaction; // as the server names it; may be none

    std::optional<List<Ptr<GachaDetailInfo>>> GachaInfo; // none before the first reply
    DateTime lastDetails;                                // when the server has told them
    static inline Event<> onDetails;
};
