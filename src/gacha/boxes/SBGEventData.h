#pragma once
#include "data/DataManager.h"
#include "engine/core/Enum.h"

class CurrencyData;

ENUM(SBGType, Personal_SBG = 0, Shared_SBG, GvG_SBG, FvF_SBG) // the last two belong to factions
ENUM(PullOptionType, Both = 0, LTC_Only, HC_Only)

// How many a button draws at once, and for how many percent less.
struct SBGPullOption {
    int count = 1, discount = 0;
};

// A social box: for some days, players draw from one stock. It has a currency of its own ("LTC") for as long as it is there.
class SBGEventData {
public:
    void Populate(const Record& record);
    Ptr<CurrencyData> LTCCurrency() const; // none when the table of currencies lacks it

    std::string ID;
    List<std::string> SegmentsList;
    std::string DisplayName, Description; // text keys
    std::string DTSTART, DTEND, RRule;    // always empty: the server says when it runs
    std::string CarouselID;               // the advertisement on the home screen
    std::string LootTexture;
    std::string LTCCurrencyID, LTCCurrencyString; // the same id
    std::string VipPromotionID;
    int Priority = 0; // in the list of loot, the lowest first
    bool IsLocked = false;
    List<SBGPullOption> LTCPullOptions, HCPullOptions;
    ::SBGType SBGType = ::SBGType::Personal_SBG;
    bool AllowHCSupplement = false; // hard currency may make up for missing LTC
    PullOptionType PullOption = PullOptionType::Both;

private:
    mutable Ptr<CurrencyData> m_currency;
};

class SBGEventDataManager : public DataManager<SBGEventData> {
    TABLE_MANAGER(SBGEventDataManager)
};
