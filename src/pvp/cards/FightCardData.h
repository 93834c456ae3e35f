#pragma once
#include "data/DataManager.h"
#include "engine/core/DateTime.h"
#include "engine/core/Math.h"

class FightCardsDataRaw;
enum class GenderType : int;

// A fight card as the table offers it: a chapter of matches against bots, fought for a limited time with one locked line-up.
class FightCardData {
public:
    ENUM_IN_CLASS(CardType, Normal = 0, Premium)

    std::string ID;
    std::string GroupID, GroupName; // the name is a text key
    CardType FightCardType = CardType::Normal;
    std::string ChapterID; // its quests are the matches
    std::string RewardID, EventCarouselID, VipPromotionID;

    // It runs between two dates, or every week on one day.
    DateTime StartTime, EndTime; // UTC
    bool Daily = false;
    WeekDay DayActive = WeekDay::Sunday;

    // Joining.
    std::string TicketID; // a currency
    int TicketCost = 0;
    int SlotNum = 0, MinSuperstarsRequired = 0;
    std::string SlotID_1, SlotID_2, SlotID_3; // rows of slots; may be empty

    // The bots.
    std::string BotConstructID;
    int OpponentNum = 0;
    float LowestTalent = 0;       // factor for the talent of the first match
    float ModifierAdjustment = 0; // factor for the step to each later one
    float BotMoveMod = 0;         // how much of the talent that a bot lacks it makes up with the levels of its moves

    // Paths of pictures; empty without one.
    std::string BattleHubImageOTA, FightCardHubImageOTA, BattleHubTileArt, BattleHubIcon;

    void Populate(const FightCardsDataRaw& raw);
    void Populate(const Record& record);

    Color PrimaryColor_1() const { return GetColorFromString(PrimaryColor_1_str); }
    Color PrimaryColor_2() const { return GetColorFromString(PrimaryColor_2_str); }
    Color SecondaryColor_1() const { return GetColorFromString(SecondaryColor_1_str); }
    Color SecondaryColor_2() const { return GetColorFromString(SecondaryColor_2_str); }
    static Color GetColorFromString(std::string_view text); // "[255,128,0]", with or without alpha
    GenderType GetFightCardGenderType() const;              // Universal unless all its slots ask for the same

private:
    void ReadTimes(std::string_view start, std::string_view end, EnumText dayNames);

    std::string PrimaryColor_1_str, PrimaryColor_2_str, SecondaryColor_1_str, SecondaryColor_2_str;
};

class FightCardDataManager : public DataManager<FightCardData> {
    BINARY_TABLE_MANAGER(FightCardDataManager)
public:
    // Seconds, never below 0. A daily card without an end date ends at midnight of its day.
    static int64_t TimeUntilFightCardEnd(const Ptr<FightCardData>& card);
};
