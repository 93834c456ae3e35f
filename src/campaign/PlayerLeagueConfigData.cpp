/*
 * Loads the league settings from records of a parameter name and a value, and answers which level
 * opens a feature and which features a level opens. The table kSettings ties the three together:
 * loading finds the field by parameter name, and both queries walk the same rows by feature or by
 * level. A new integer setting therefore needs a field in PlayerLeagueConfig and one row here,
 * with no change to the methods.
 */
#include "campaign/PlayerLeagueConfigData.h"

BATCH_TABLE(10, PlayerLeagueConfigDataManager, "db_LeagueConfig.json", TableFormat::OldJson)

// Features of one level are listed in this order.
static constexpr struct {
    // Must match the record's "Parameter" text exactly; a parameter that matches no row is
    // ignored.
    std::string_view parameter;
    // A pointer to a member, applied to the manager itself, which inherits PlayerLeagueConfig.
    int PlayerLeagueConfig::* setting;
    // Rows that leave this at None are plain numbers such as periods or counts, and both queries
    // have to pass over them.
    FeatureGating opens = FeatureGating::None;
} kSettings[] = {
    {"FreeBagUnlockLevel", &PlayerLeagueConfig::FreeBagGateLvl, FeatureGating::FreeBag},
    {"DailyMissionUnlockLevel", &PlayerLeagueConfig::DailyMissionGateLvl, FeatureGating::DailyMission},
    {"ChatUnlockLevel", &PlayerLeagueConfig::ChatGateLvl, FeatureGating::Chat},
    {"EntourageUnlockLevel", &PlayerLeagueConfig::EntourageGateLvl, FeatureGating::Entourage},
    {"FactionUnlockLevel", &PlayerLeagueConfig::FactionGateLvl, FeatureGating::Faction},
    {"FactionChatUnlockLevel", &PlayerLeagueConfig::FactionChatGateLvl, FeatureGating::FactionChat},
    {"FactionHealUnlockLevel", &PlayerLeagueConfig::FactionHealGateLvl, FeatureGating::FactionHeal},
    {"FactionLockboxUnlockLevel", &PlayerLeagueConfig::FactionLockboxGateLvl, FeatureGating::FactionLockbox},
    {"FactionExpeditionUnlockLevel", &PlayerLeagueConfig::FactionExpeditionGateLvl, FeatureGating::FactionExpedition},
    {"DailyShowdownUnlockLevel", &PlayerLeagueConfig::DailyShowdownGateLvl, FeatureGating::DailyShowdown},
    {"PropsUnlockLevel", &PlayerLeagueConfig::PropsGateLvl, FeatureGating::Props},
    {"PerksUnlockLevel", &PlayerLeagueConfig::PreksGateLvl, FeatureGating::Perks},
    {"LORBEUnlockLevel", &PlayerLeagueConfig::LORBEGateLevel, FeatureGating::LORBE},
    {"FactionFeudUnlockLevel", &PlayerLeagueConfig::FactionFeudGateLvl, FeatureGating::FactionFeud},
    {"TitlesUnlockLevel", &PlayerLeagueConfig::TitlesGateLvl, FeatureGating::Titles},
    {"GearUnlockLevel", &PlayerLeagueConfig::GearGateLvl, FeatureGating::Gear},
    {"LOShowdownUnlockLevel", &PlayerLeagueConfig::LOShowdownGateLvl, FeatureGating::LOShowdown},
    {"LOBlitzUnlockLevel", &PlayerLeagueConfig::LOBliztGateLvl, FeatureGating::LOBlitz},
    {"LeagueTriggerRBEUnlockLevel", &PlayerLeagueConfig::LeagueTriggerRBEGateLvl, FeatureGating::LeagueTriggerRBE},
    {"LeagueTriggerLTTUnlockLevel", &PlayerLeagueConfig::LeagueTriggerLTTGateLvl, FeatureGating::LeagueTriggerLTT},
    {"LeagueLevelToPlayOldPlayerTutorial", &PlayerLeagueConfig::LeagueLevelToPlayOldPlayerTutorial,
        FeatureGating::LeagueLevelToPlayTutorial},
    {"LeagueLevelToUnlockStipulation", &PlayerLeagueConfig::LeagueLevelToUnlockStipulation, FeatureGating::StipulationTour},
    {"AutoPlayUnlockLevel", &PlayerLeagueConfig::AutoPlayUnlockLevel, FeatureGating::AutoPlay},
    {"SpeedUpUnlockLevel", &PlayerLeagueConfig::SpeedUpUnlockLevel, FeatureGating::SpeedUp},
    {"MomentPosterUnlockLevel", &PlayerLeagueConfig::MomentPosterUnlockLevel, FeatureGating::MomentPoster},
    {"ForceUpdateLeagueDataPeriod", &PlayerLeagueConfig::ForceUpdateLeagueDataPeriod},
    {"DelayAPICallSeconds", &PlayerLeagueConfig::DelayAPICallSeconds},
    {"MaxRetryAPICall", &PlayerLeagueConfig::MaxRetryAPICall},
    {"LeagueLevelBeforeUnlock", &PlayerLeagueConfig::LvlBeforeUnlock},
    {"UnlockMentorLeague", &PlayerLeagueConfig::UnlockMentorLeague},
    {"DailyMissionMilestoneBags", &PlayerLeagueConfig::DailyMissionMilestoneBags},
    {"DailyMissionLeagueLootCoin", &PlayerLeagueConfig::DailyMissionLeagueLootCoin},
    {"DailyShowdownCoin", &PlayerLeagueConfig::DailyShowdownCoin},
    {"DailyVipRewards", &PlayerLeagueConfig::DailyVipRewards},
    {"DailyFreeBag", &PlayerLeagueConfig::DailyFreeBag},
};

void PlayerLeagueConfigDataManager::Clear()
{
    DataManager::Clear();
    // Assigns a fresh PlayerLeagueConfig to the base part alone. Without it, a setting absent from
    // the next load would keep its old value instead of the default.
    static_cast<PlayerLeagueConfig&>(*this) = {};
}

void PlayerLeagueConfigDataManager::ReadRecord(const Record& record)
{
    const std::string parameter = record.Text("Parameter");
    // Handled apart from the table because it is not an integer, and the rows can point to int
    // members only. Here and below, the present value goes in as the default.
    if (parameter == "FreeBagCurrencyName") record.Read("Value", FreeBagCurrencyName, FreeBagCurrencyName);
    for (const auto& row : kSettings)
        if (row.parameter == parameter) record.Read("Value", this->*row.setting, this->*row.setting);
}

int PlayerLeagueConfigDataManager::GetUnlockLevel(FeatureGating feature) const
{
    // The test for None matters: without it, asking for None would match the first row without a
    // feature and return ForceUpdateLeagueDataPeriod as if it were a level. None and features
    // without a row get level 1 instead.
    for (const auto& row : kSettings)
        if (row.opens == feature && feature != FeatureGating::None) return this->*row.setting;
    return 1;
}

List<FeatureGating> PlayerLeagueConfigDataManager::GetFeaturesOfLevel(int level) const
{
    List<FeatureGating> features;
    for (const auto& row : kSettings) {
        // The tutorial has a level that GetUnlockLevel reports, but it is not listed among the
        // features a level opens.
        const bool isFeature = row.opens != FeatureGating::None && row.opens != FeatureGating::LeagueLevelToPlayTutorial;
        // Equality, not a minimum: with FreeBagGateLvl and ChatGateLvl both 3, level 3 gives
        // FreeBag and then Chat, while level 4 gives neither.
        if (isFeature && this->*row.setting == level) features.Add(row.opens);
    }
    return features;
}
