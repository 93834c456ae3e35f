#pragma once
#include "data/DataManager.h"
#include "factions/invasion/InvasionEnums.h"

class RewardEntry;

// "SoftCurrency:500,Bag:1"; pieces without an amount are left out.
List<Ptr<RewardEntry>> ReadInvasionRewards(std::string_view text);

// A league of factions, by the points of the season.
class InvasionLeagueData {
public:
    std::string ID, Name;
    SeasonRank Type = SeasonRank::Bronze;
    int RankPoint = 0; // the least that it takes
    std::string RewardPointConfig;
    void Populate(const Record& record);
};
class InvasionLeagueDataManager_R28 : public DataManager<InvasionLeagueData> {
    TABLE_MANAGER(InvasionLeagueDataManager_R28)
public:
    Ptr<InvasionLeagueData> GetInvasionLeague(int points) const; // an empty one below the first
    SeasonRank GetSeasonRank(int points) const { return GetInvasionLeague(points)->Type; }
};

// What a place in an invasion brings in a league.
class InvasionRewardData {
public:
    std::string ID, InvasionTemplateID;
    SeasonRank League = SeasonRank::Bronze;
    int Position = 0; // from 1
    List<Ptr<RewardEntry>> listRewardItems;
    void Populate(const Record& record);
};
class InvasionRewardDataManager_R28 : public DataManager<InvasionRewardData> {
    TABLE_MANAGER(InvasionRewardDataManager_R28)
public:
    List<Ptr<InvasionRewardData>> GetListReward(std::string_view templateId, SeasonRank league);
};

// What some ranks in the league bring at the end of the season.
class InvasionSeasonRewardData {
public:
    std::string ID, SeasonID, RankLabel;
    SeasonRank Type = SeasonRank::Bronze; // the league
    int MinRank = 0, MaxRank = 0;
    List<Ptr<RewardEntry>> ListRewards;
    void Populate(const Record& record);
};
class InvasionSeasonRewardDataManager_R28 : public DataManager<InvasionSeasonRewardData> {
    TABLE_MANAGER(InvasionSeasonRewardDataManager_R28)
public:
    List<Ptr<InvasionSeasonRewardData>> GetListSeasonReward(std::string_view seasonId);
};

// A page of the rules.
class InvasionRuleData {
public:
    std::string ID, ImagePath, Title, Subtitle, Content;
    InvasionRule Rule = InvasionRule::Overview;
    void Populate(const Record& record);
};
class InvasionRuleDataManager_R28 : public DataManager<InvasionRuleData> {
    TABLE_MANAGER(InvasionRuleDataManager_R28)
public:
    Ptr<InvasionRuleData> GetInvasionRuleData(InvasionRule rule) const; // an empty one when there is none
};

// Talented members score more.
class InvasionTalentExtraPointData {
public:
    std::string ID;
    int64_t MinTalent = 0, StepTalent = 0;
    float StepMultiplier = 0, BaseMultiplier = 0;
    void Populate(const Record& record);
};
class InvasionTalentExtraPointDataManager_R28 : public DataManager<InvasionTalentExtraPointData> {
    TABLE_MANAGER(InvasionTalentExtraPointDataManager_R28)
public:
    float GetTalentScoreMultiplier(int64_t talentScore);
};
