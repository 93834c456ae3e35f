#include "data/MiscParams.h"
#include "campaign/ChapterData.h"
#include "campaign/ChapterManager.h"
#include "core/TFUtils.h"
#include "data/ProtoTable.h"
#include "data/tables/MiscParamsProtobuf.pb.h"
#include "engine/core/Format.h"
#include "engine/core/Json.h"
#include "engine/core/Numbers.h"
#include "engine/core/Text.h"
#include "engine/system/Device.h"
#include "superstars/Enums.h"
#include <climits>

#define PORTAL "https://portal.larkspur.example/"

using M = MiscParams;

namespace {
// A setting that cannot be read ends the table: what stands behind it keeps its old value.
struct StopReading : FormatError {
    explicit StopReading(std::string_view key) : FormatError("setting " + std::string(key) + " cannot be read, nor those behind it") {}
};

std::string Needed(const Record& record, std::string_view key)
{
    if (!record.Has(key)) throw StopReading(key);
    return record.Text(key);
}

int WholeNumber(std::string_view text, std::string_view key)
{
    int number;
    if (!TryParseNumber(text, number)) throw StopReading(key);
    return number;
}

enum class BadNumber { IsZero, Stops };
List<int> WholeNumbers(std::string_view text, std::string_view key, BadNumber bad)
{
    List<int> numbers;
    for (const std::string& part : Split(text, ',')) {
        int number = 0;
        if (!TryParseNumber(part, number) && bad == BadNumber::Stops) throw StopReading(key);
        numbers.Add(number);
    }
    return numbers;
}

enum class ReadAs { Int, Float, Bool, Text, Long, Uint, Colour, Texts, Numbers, Global, Required, RequiredInt, Optional, Hundredths, AILevel, Step };

// "id:amount"; both empty without an amount.
void ReadPair(const std::string& text, std::string& id, std::string& amount)
{
    List<std::string> parts = Split(text, ':');
    id = parts.Count() > 1 ? parts[0] : "";
    amount = parts.Count() > 1 ? parts[1] : "";
}
}

// One setting: its key and the field that it fills, or a step of its own for those that need more.
struct MiscParams::Setting {
    const char* key = nullptr;
    ReadAs kind;
    double number = 0;
    const char* text = "";
    union {
        int M::*integer;
        float M::*real;
        bool M::*flag;
        std::string M::*string;
        int64_t M::*large;
        uint32_t M::*whole;
        Color M::*color;
        List<std::string> M::*strings;
        List<int> M::*integers;
        int* global;
        void (*step)(M&, const Record&);
    };

    constexpr Setting(const char* key, int M::*field, int otherwise, ReadAs kind = ReadAs::Int) : key(key), kind(kind), number(otherwise), integer(field) {}
    constexpr Setting(const char* key, float M::*field, float otherwise, ReadAs kind = ReadAs::Float) : key(key), kind(kind), number(otherwise), real(field) {}
    constexpr Setting(const char* key, bool M::*field, bool otherwise) : key(key), kind(ReadAs::Bool), number(otherwise), flag(field) {}
    constexpr Setting(const char* key, std::string M::*field, const char* otherwise) : key(key), kind(ReadAs::Text), text(otherwise), string(field) {}
    constexpr Setting(const char* key, int64_t M::*field, int otherwise) : key(key), kind(ReadAs::Long), number(otherwise), large(field) {}
    constexpr Setting(const char* key, uint32_t M::*field, int otherwise) : key(key), kind(ReadAs::Uint), number(otherwise), whole(field) {}
    constexpr Setting(const char* key, Color M::*field, const char* otherwise) : key(key), kind(ReadAs::Colour), text(otherwise), color(field) {}
    constexpr Setting(const char* key, List<std::string> M::*field, const char* otherwise) : key(key), kind(ReadAs::Texts), text(otherwise), strings(field) {}
    constexpr Setting(const char* key, List<int> M::*field, const char* otherwise) : key(key), kind(ReadAs::Numbers), text(otherwise), integers(field) {}
    constexpr Setting(const char* key, int* field, int otherwise) : key(key), kind(ReadAs::Global), number(otherwise), global(field) {}
    constexpr Setting(void (*step)(M&, const Record&)) : kind(ReadAs::Step), step(step) {}

    void Read(M& m, const Record& record) const
    {
        switch (kind) {
        case ReadAs::Int: record.Read(key, m.*integer, int(number)); break;
        case ReadAs::Float: record.Read(key, m.*real, float(number)); break;
        case ReadAs::Bool: record.Read(key, m.*flag, number != 0); break;
        case ReadAs::Text: record.Read(key, m.*string, text); break;
        case ReadAs::Long: record.Read(key, m.*large, int64_t(number)); break;
        case ReadAs::Uint: {
            uint64_t value;
            m.*whole = TryParseNumber(record.Text(key), value) ? uint32_t(value) : uint32_t(number);
            break;
        }
        case ReadAs::Colour: m.*color = HexToColor(record.Text(key, text)); break;
        case ReadAs::Texts:
            (m.*strings).clear();
            for (const std::string& part : Split(record.Text(key, text), ',')) (m.*strings).Add(std::string(Trim(part)));
            break;
        case ReadAs::Numbers: m.*integers = WholeNumbers(record.Text(key, text), key, BadNumber::IsZero); break;
        case ReadAs::Global: record.Read(key, *global, int(number)); break;
        case ReadAs::Required: {
            if (!TryParseNumber(Needed(record, key), m.*real)) throw StopReading(key);
            break;
        }
        case ReadAs::Optional:
            if (!record.Has(key)) break;
            [[fallthrough]];
        case ReadAs::RequiredInt: {
            double value;
            if (!TryParseNumber(Needed(record, key), value)) throw StopReading(key);
            m.*integer = ToInt(RoundHalfUp(value));
            break;
        }
        case ReadAs::Hundredths: {
            int percent;
            record.Read(key, percent, 0);
            m.*real = float(percent) / 100;
            break;
        }
        case ReadAs::AILevel: // the level that scores priorities is above those of other modes, unless it is known
            record.Read(key, m.*integer, 0);
            if (m.*integer >= 6 && AILevelToUsePriorityScore == -1) m.*integer = 5;
            break;
        case ReadAs::Step: step(m, record); break;
        }
    }
};

// ---- Steps for the settings that fill more than one plain field

struct MiscParams::Steps {
    static void ReadTicketRestoreDate(M& m, const Record& r) { m.m_ticketRestoreDate = ParseTicketDate(r.Text("TicketRestoreDate")); }
    static void ReadMaxLevelUpCap(M& m, const Record&) { m.MaxLevelUpCap = INT_MAX; } // whatever the table says
    static void ReadForceRefreshApplicationTime(M& m, const Record& r)
    {
        r.Read("ForceRefreshApplicationTime", m.ForceRefreshApplicationTime, 600);
        if (m.ForceRefreshApplicationTime < 0) throw StopReading("ForceRefreshApplicationTime");
        m.ForceRefreshApplicationTick = m.ForceRefreshApplicationTime * Duration::kSecond;
    }
    static void ReadCostsByRarity(M& m, const Record& r)
    {
        auto byRarity = [&](std::string_view keyPattern, int otherwise) {
            List<int> numbers;
            for (int rarity = 1; rarity <= m.WrestlerRarityMax; ++rarity) r.Read(Format(keyPattern, rarity), numbers.emplace_back(), otherwise);
            return numbers;
        };
        m.ResurrectCost = byRarity("ResurrectCost_{0}Star", INT_MAX);
        m.ResurrectCostIncrease = byRarity("ResurrectCostIncrease_{0}Star", INT_MAX);
        m.InjuryRecoveryCost = byRarity("InjuryCost_{0}Star", INT_MAX);
        m.InjuryMinute = byRarity("InjuryTimeInMin_{0}Star", 10000);
    }
    static void ReadAbilityLevelCaps(M& m, const Record& r)
    {
        static constexpr const char* kTiers[] = {"Bronze", "Silver", "Gold"};
        for (int stars = 1; stars <= 6; ++stars)
            for (int tier = 0; tier < 3; ++tier)
                r.Read("AbilityLevelCapFor" + std::to_string(stars) + "Star" + kTiers[tier], m.AbilityLevelCapByTier[3 * (stars - 1) + tier],
                       stars <= 3 ? 2 : 10);
    }
    static void ReadLootBoxHealBonus(M& m, const Record& r)
    {
        r.Read("FW_LootBoxHealBonus_1", m.LootBoxHealBonus[0], 2);
        r.Read("FW_LootBoxHealBonus_2", m.LootBoxHealBonus[1], 3);
        r.Read("FW_LootBoxHealBonus_3", m.LootBoxHealBonus[2], 5);
    }
    static void ReadDifficulties(M& m, const Record& r)
    {
        if (m.DifficultyTypeCount < 1) throw StopReading("DifficultyTypeMax");
        static constexpr std::pair<List<char> M::*, const char*> kModes[] = {{&M::DifficultyAvailabilityPVEMain, "_PVE_Regular"},
                                                                             {&M::DifficultyAvailabilityPVEMission, "_PVE_Mission"},
                                                                             {&M::DifficultyAvailabilityPVEDaily, "_PVE_Daily"}};
        for (auto [mode, suffix] : kModes) {
            (m.*mode) = List<char>{true}; // the lowest difficulty is always open
            for (int difficulty = 1; difficulty < m.DifficultyTypeCount; ++difficulty) {
                bool open;
                r.Read("Difficulty_" + std::to_string(difficulty) + suffix, open);
                (m.*mode).Add(open);
            }
        }
    }
    static void ReadByColor(std::string (&bags)[9], const Record& r, std::string_view keyPattern, std::string_view otherwise)
    {
        static constexpr const char* kColors[] = {"Black", "Red", "Blue", "Green", "Yellow", "Purple"}; // as GemType counts them
        for (size_t i = 0; i < std::size(kColors); ++i) bags[i] = r.Text(Format(keyPattern, kColors[i]), otherwise);
    }
    static void ReadUpsellBags(M& m, const Record& r)
    {
        ReadByColor(m.GrabBagID_TP_Upsell, r, "GrabBagUpSell_TP_{0}", "TPBag_Mid");
        ReadByColor(m.GrabBagID_Token_Upsell, r, "GrabBagUpSell_Token_{0}", "TokenBag_Low");
    }
    static void ReadUpsellBagsR35(M& m, const Record& r) { ReadByColor(m.GrabBagID_TP_Upsell_R35, r, "GrabBagUpSell_TP_{0}_R35", ""); }
    static void ReadSubmissionGem(M& m, const Record& r)
    {
        const char* key = "GenericSubmissionDefaultReplacementGemModifier";
        std::optional<GemModifier> modifier = Parse<GemModifier>(r.Text(key, "Injured"));
        if (!modifier) throw StopReading(key);
        m.GenericSubmissionDefaultReplacementGemModifier = *modifier;
        m.GenericSubmissionDefaultReplacementGemModifierParam1 = ParseParam(r.Text("GenericSubmissionDefaultReplacementGemModifierParam1"));
        m.GenericSubmissionDefaultReplacementGemModifierParam2 = ParseParam(r.Text("GenericSubmissionDefaultReplacementGemModifierParam2"));
    }
    static void ReadAutoClearRegenDuration(M& m, const Record& r)
    {
        int seconds;
        r.Read("AutoClearRegenDuration", seconds);
        m.AutoClearRegenDuration = uint32_t(seconds);
    }
    static void ReadAppleConnectRewards(M& m, const Record& r)
    {
        ReadPair(r.Text("AppleConnectRewards", ":0"), m.AppleConnectRewardId, m.AppleConnectRewardAmount);
    }
    static void ReadFactionSoloQuestReward(M& m, const Record& r)
    {
        ReadPair(r.Text("FactionSoloQuestReward"), m.FactionSoloQuestRewardId, m.FactionSoloQuestRewardAmount);
    }
    static void ReadNotiOptInFirstTimeReward(M& m, const Record& r)
    {
        const char* key = "NotiOptInFirstTimeReward";
        const List<std::string> parts = Split(r.Text(key, ":0"), ':');
        m.NotiOptInFirstTimeRewardType = parts.Count() > 1 ? parts[0] : "";
        m.NotiOptInFirstTimeRewardQuantity = parts.Count() > 1 ? WholeNumber(parts[1], key) : 0;
    }
    static void ReadInvasionMemberAmountOfUnlockTeam(M& m, const Record& r)
    {
        const char* key = "InvasionMemberAmountOfUnlockTeam";
        m.InvasionMemberAmountOfUnlockTeam.clear();
        for (const std::string& part : Split(r.Text(key, "1,26,51,76"), ',')) {
            double members;
            if (!TryParseNumber(part, members)) throw StopReading(key);
            m.InvasionMemberAmountOfUnlockTeam.Add(ToInt(RoundHalfUp(members)));
        }
    }
    static void ReadShardAmountToRecruitSS(M& m, const Record& r)
    {
        std::string text = Needed(r, "ShardAmountToRecruitSS");
        if (!text.empty()) m.ShardAmountToRecruitSS = WholeNumbers(text, "", BadNumber::IsZero);
    }
    static void ReadStarFillCurrencyRequirements(M& m, const Record& r)
    {
        const char* key = "StarFillCurrencyRequirements";
        m.StarFillCurrencyRequirements = WholeNumbers(Needed(r, key), key, BadNumber::Stops);
    }
    static void ReadNotiSchedule(M& m, const Record& r)
    {
        m.NotiSchedule = WholeNumbers(r.Text("NotiSchedule", "0,480,720,1080"), "NotiSchedule", BadNumber::Stops);
    }
    static void ReadFactionGroupQuestTierRanges(M& m, const Record& r)
    {
        std::string text = r.Text("FactionGroupQuestTierRanges");
        if (!text.empty()) m.FactionGroupQuestTierRangers = WholeNumbers(text, "", BadNumber::IsZero);
    }
    static void ReadIDFALocationCap(M& m, const Record& r)
    {
        std::string text = r.Text("IDFALocationCap");
        m.IDFALocationCap = text.empty() ? List<int>(7, 1) : WholeNumbers(text, "", BadNumber::IsZero);
    }
    static void ReadShowSBGOdds(M& m, const Record& r) { m.ShowSBGOdds = EqualIgnoringCase(Trim(r.Text("ShowSBGOdds", "True")), "true"); }
    static void ReadSubsBronzeDurationShouldBeHidden(M& m, const Record& r)
    {
        const char* key = "SubsBronzeDurationShouldBeHidden";
        if (!r.Has(key)) return;
        for (const std::string& part : Split(r.Text(key), ',')) {
            std::optional<BILLING_PERIOD> period = Parse<BILLING_PERIOD>(part);
            if (!period) throw StopReading(key);
            if (!m.SubsBronzeDurationBeHidden.Contains(*period)) m.SubsBronzeDurationBeHidden.Add(*period);
        }
    }
    static void ReadRulesBasedEventsEndHours(M& m, const Record& r)
    {
        int hours;
        r.Read("RulesBasedEventsEndHours", hours);
        m.RulesBasedEventsEndHours = float(hours);
    }
    static void ReadHomeScreenOrder(M& m, const Record& r)
    {
        m.homeScreenVipSettings.clear();
        for (const char* group : {"Gold", "Silver", "Bronze"}) {
            std::string key = "Subs" + std::string(group) + "Priority", text = r.Text(key);
            if (!text.empty()) m.homeScreenVipSettings.Add({group, WholeNumber(text, key)});
        }
        std::stable_sort(m.homeScreenVipSettings.begin(), m.homeScreenVipSettings.end(),
                         [](const HomeScreenVipSettings& a, const HomeScreenVipSettings& b) { return a.priority < b.priority; });
    }
    static void ReadMaxDayToShowTimer(M& m, const Record& r)
    {
        int days;
        r.Read("MaxDayToShowTimer", days, 21);
        m.MaxSecondToShowTimer = ToInt(days * 86400.0);
    }
    static void ReadVideoAdsSectionID(M& m, const Record& r) { m.VideoAdsSectionID = r.Text("VideoAdsSectionID"); }
    static void ReadStoreOffers(M& m, const Record& r)
    {
        if (r.Has("CashOffers")) m.CashOffers = Split(r.Text("CashOffers"), ',');
        if (r.Has("CoinOffers")) m.CoinOffers = Split(r.Text("CoinOffers"), ',');
    }
    static void ReadIsHideSkillRune(M& m, const Record& r)
    {
        int hide;
        r.Read("IsHideSkillRune", hide);
        m.IsHideSkillRune = hide != 0;
    }
    static void ReadSRC(M& m, const Record& r)
    {
        m.SkillRuneCurrencyOpts.clear();
        std::string text = r.Text("SRC");
        Value options;
        if (text.empty() || !Json::TryParse(text, options) || options.IsNull()) return;
        if (!options.IsMap()) throw StopReading("SRC");
        for (const auto& [name, numbers] : options.Map()) {
            List<int> list;
            if (!numbers.IsList()) throw StopReading("SRC");
            for (const Value& number : numbers.List()) list.Add(number.To<int>());
            m.SkillRuneCurrencyOpts.Set(name, std::move(list));
        }
    }
    static void ReadFeatureIcons(M& m, const Record& r)
    {
        for (FeatureGating feature : All<FeatureGating>())
            if (feature != FeatureGating::None && feature != FeatureGating::LeagueLevelToPlayTutorial)
                m.AddFeatureIconDict(feature, r.Text(NameOf(feature) + "Icon"));
    }
    static void ReadQuickAccessBar(M& m, const Record& r)
    {
        m.QuickAccessBarConfig.clear();
        for (int i = 1; i <= 99; ++i) {
            std::string entry = r.Text("QABL" + std::to_string(i));
            if (entry.empty()) break;
            m.QuickAccessBarConfig.Add(entry);
        }
    }
    static void ReadValidSKU(M& m, const Record& r) { m.ValidSKU = r.Text("ValidSKU", Device::Facts().package + ".iap_basic_499"); }
    static void ReadIsSSManageEnable(M& m, const Record& r)
    {
        List<std::string> parts = Split(r.Text("IsSSManageEnable"), ',');
        if (parts.Count() != 3) return;
        m.IsSSManageEnable = EqualIgnoringCase(parts[0], "true");
        m.EraIsSSManageEnable = parts[2];
    }
    static void ReadDailyRewardResetTime(M& m, const Record& r)
    {
        List<std::string> parts = Split(r.Text("DailyRewardResetTime", "23:59:59"), ':');
        if (parts.Count() > 3) throw StopReading("DailyRewardResetTime");
        m.DailyRewardResetTime = List<int>(3, 0);
        for (size_t i = 0; i < parts.size(); ++i) TryParseNumber(parts[i], m.DailyRewardResetTime[i]);
    }
    static void ReadDailyChanceMultipliers(M& m, const Record& r)
    {
        List<std::string> entries = Split(r.Text("DailyChanceMultipliers", "2:100,5:20"), ',');
        if (entries.Count() < 2) return;
        for (std::string& entry : entries) entry = Split(entry, ':')[0];
        m.DailyChanceMultipliers = entries;
    }
    static void ReadFreeBagTPs(M& m, const Record& r)
    {
        m.FreeBagTPs = Split(r.Text("FreeBagTPs", "TP_Color_Black,TP_Color_Red,TP_Color_Blue,TP_Color_Green,TP_Color_Yellow,TP_Color_Purple"), ',');
        m.FreeBagTPs.Insert(0, "TP_Color_None");
    }
    static void ReadBossResurrectCost(M& m, const Record& r)
    {
        Value costs;
        if (!Json::TryParse(r.Text("BossResurrectCost", "[100,200,300,500]"), costs)) throw StopReading("BossResurrectCost");
        m.BossResurrectCost.clear();
        if (costs.IsNull()) return;
        for (const Value& cost : costs.List()) m.BossResurrectCost.Add(cost.To<int>());
    }
};

// In the order in which they have always been read, which matters when one of them cannot be.
const MiscParams::Setting MiscParams::kSettings[] = {
    {"AILevelToUsePriorityScore", &M::AILevelToUsePriorityScore, -1},
    {"WrestlerRarityMax", &M::WrestlerRarityMax, 10},
    {"MoveRevealRarityMax", &M::AbilityRevealRarityMax, 5},
    {"StartingWrestlerInventorySpace", &M::StartingWrestlerInventorySpace, 1},
    {"MaxWrestlerInventorySpace", &M::MaxWrestlerInventorySpace, 1},
    {"InventorySpacePurchaseCost", &M::InventorySpacePurchaseCost, 1},
    {"WrestlerInventorySpacePerPurchase", &M::InventorySpacePerPurchase, 1},
    {"WrestlerInventoryCostIncrement", &M::WrestlerInventoryCostIncrement, 1},
    {"HelpCount", &M::HealRequestSlotCount, 0},
    {"StartingPosterInventorySpace", &M::StartingPosterInventorySpace, 1},
    {"MaxPosterInventorySpace", &M::MaxPosterInventorySpace, 1},
    {"PosterInventorySpacePerPurchase", &M::PosterInventorySpacePerPurchase, 1},
    {"PosterInventoryCostIncrement", &M::PosterInventoryCostIncrement, 1},
    {"XPRatio", &M::XPRatio, 150},
    {"StartingLoadoutCount", &M::StartingLoadoutCount, 1},
    {"ReviveCost", &M::ReviveCost, 1},
    {"SecondsPerStaminaPVE", &M::SecondsPerStaminaPVE, 1},
    {"StaminaRefillCostPVE", &M::StaminaRefillCostPVE, 1},
    {"StartingStaminaPointPVE", &M::StartingStaminaPointPVE, 1},
    {"SecondsPerStaminaPVP", &M::SecondsPerStaminaPVP, 1},
    {"StaminaRefillCostPVP", &M::StaminaRefillCostPVP, 1},
    {"MaxPVPStamina", &M::MaxPVPStamina, 1},
    {"PVPStaminaCostPerMatch", &M::PVPStaminaCostPerMatch, 1},
    {"ForceDisableDebug", &M::ForceDisableDebug, false},
    {"HealthBarMult", &M::HealthBarMult, 1},
    {"SpecialQuestPreviewHours", &M::SpecialQuestPreviewHours, 0},
    {"SpecialQuestExpiredHours", &M::SpecialQuestExpiredHours, 0},
    {"DailyPvEQuestPreviewHours", &M::DailyPvEQuestPreviewHours, 0},
    {"TalentStatsAbilityAddition", &M::TalentStatsAbilityAddition, 414},
    {"TalentStatsAbilityMultiplier", &M::TalentStatsAbilityMultiplier, 2.2f},
    {"TalentBadgesModifier", &M::TalentBadgesModifier, 0.54f},
    {"InjuredStateRecoveryModifier", &M::InjuredStateRecoveryModifier, 3},
    {"FiveMatchAIPriority", &M::FiveMatchAIPriority, 0},
    {"PVPCostToFindNewMatch", &M::PVPCostToFindNewMatch, 0},
    {"PVPStarCountThresholdForTurnCount", &M::PVPStarCountThresholdForTurnCount, 0},
    {"PVE_OnBoardingCarousel_DeleteLevel", &M::PVE_OnboardingCarousel_DeleteLevel, 5},
    {"PVE_OnBoardingCarousel_EventCarousel_ID", &M::PVE_OnboardingCarousel_CarouselID, ""},
    {"MissionRushCost", &M::MissionRushCost, 50},
    {"PVPAILevel", &M::PVPAILevel, 0, ReadAs::AILevel},
    {"DailyGachaRespawnMin", &M::DailyGachaRespawnMin, 0},
    {"DailyGachaCurrencyName", &M::DailyGachaCurrencyName, ""},
    {"DailyBagRespawnMin", &M::DailyBagRespawnMin, 0},
    {"DailyBagCurrencyName", &M::DailyBagCurrencyName, ""},
    {"InternetConnectionWaitSec", &M::InternetConnectionWaitSec, 10},
    {"SurveyURL", &M::SurveyURL, ""},
    {"LeaderboardHistoryURL", &M::LeaderboardHistoryURL, PORTAL "leaderboard/"},
    {"StartingAmountHardCurrency", &M::StartingAmountHardCurrency, 0},
    {"StartingAmountSoftCurrency", &M::StartingAmountSoftCurrency, 0},
    {"LowHealthDamageMultiplierThreshold", &M::LowHealthDamageMultiplierThreshold, 0},
    {"MedHealthDamageMultiplierThreshold", &M::MedHealthDamageMultiplierThreshold, 0},
    {"HighHealthDamageMultiplierThreshold", &M::HighHealthDamageMultiplierThreshold, 0},
    {"DamageMultiplierLowHealth", &M::DamageMultiplierLowHealth, 0},
    {"DamageMultiplierMedHealth", &M::DamageMultiplierMedHealth, 0},
    {"DamageMultiplierHighHealth", &M::DamageMultiplierHighHealth, 0},
    {"PinBarMovementMultiplierNoHealth", &M::PinBarMovementMultiplierNoHealth, 0},
    {"OneLootDropReq", &M::OneLootDropReq, 0},
    {"TwoLootDropReq", &M::TwoLootDropReq, 0},
    {"ThreeLootDropReq", &M::ThreeLootDropReq, 0},
    {"DailyPvEQuestCount", &M::DailyPvEQuestCount, 4},
    {"DifficultyTypeMax", &M::DifficultyTypeCount, 3},
    {"QuestStarCountMax", &M::QuestResultStarCount, 3},
    {"OTAAssetBaseURL", &M::OTAAssetbaseURL, ""},
    {"BattlePrepHealthWarning", &M::BattlePrepHealthWarning, 0, ReadAs::Required},
    {"BattlePrepTalentWarning", &M::BattlePrepTalentWarning, 0, ReadAs::Required},
    {"NoTP_SellItem_ID", &M::NoTP_SellItem_ID, ""},
    {"NoToken_SellItem_ID", &M::NoToken_SellItem_ID, ""},
    {"AutoAbilityChargeUpAmount", &M::AutoAbilityChargeUpAmount, 1},
    {"AutoAbilityChargeUpFinisherOnly", &M::AutoAbilityChargeUpFinisherOnly, false},
    {"HealthCountdownPercentage", &M::HealthCountdownPercentage, 0},
    {"HealthCountdownMaxLootGems", &M::HealthCountdownMaxLootGems, 10},
    {"HealthCountdownMaxVipLootGems", &M::HealthCountdownMaxLootGemsVip, 10},
    {"1StarHPReq", &M::OneStarHPReq, 0},
    {"2StarHPReq", &M::TwoStarHPReq, 0},
    {"3StarHPReq", &M::ThreeStarHPReq, 0},
    {"FightCardLowestTalentMod", &M::FightCardLowestTalentMod, 0.9f},
    {"FightCardModifierAdjustment", &M::FightCardModifierAdjustment, 0.05f},
    {&Steps::ReadTicketRestoreDate},
    {"FightCardTicketMin", &M::FightCardTicketMin, 0, ReadAs::Optional},
    {"FightCardTicketMax", &M::FightCardTicketMax, 0, ReadAs::Optional},
    {"SellPercentageofXP", &M::SellPercentageofXP, 0, ReadAs::Hundredths},
    {"SellPercentageofTP", &M::SellPercentageofTP, 0, ReadAs::Hundredths},
    {"SellPercentageOfTP1Star", &M::SellPercentageOfTP1Star, 0, ReadAs::Hundredths},
    {"SellPercentageOfTP2Star", &M::SellPercentageOfTP2Star, 0, ReadAs::Hundredths},
    {"SellPercentageOfTP3Star", &M::SellPercentageOfTP3Star, 0, ReadAs::Hundredths},
    {"SellPercentageOfTP4Star", &M::SellPercentageOfTP4Star, 0, ReadAs::Hundredths},
    {"SellPercentageOfTP5Star", &M::SellPercentageOfTP5Star, 0, ReadAs::Hundredths},
    {"TPSoftValue", &M::TPSoftValue, 0},
    {"HealthPackReplenishRate", &M::HealthPackReplenishRate, 30},
    {"HealthPackBankMax", &M::HealthPackBankMax, 5},
    {"HealthPackBankMin", &M::HealthPackBankMin, 5},
    {"HealthPackBankCost", &M::HealthPackBankCost, 1},
    {"HealthPackBankPerPurchase", &M::HealthPackBankPerPurchase, 5},
    {"AllianceCreateCost", &M::AllianceCreateCost, 12000},
    {"HealthPackBankRatio", &M::HealthPackBankRatio, 0.5f},
    {"FactionJoinRequestBlockMin", &M::FactionJoinRequestBlockMin, 1440},
    {"PlayerHeartbeatDurationAsOnline", &M::DurationAsOnline, 300},
    {"TrainerBuildShareBlockMin", &M::TrainerBuildShareBlockMin, 10},
    {&Steps::ReadMaxLevelUpCap},
    {"RushTokenTimeSkipSecs", &M::RushTokenTimeSkipSecs, 1800},
    {"HardCurrencyTimeSkipSecs", &M::HardCurrencyTimeSkipSecs, 60},
    {&Steps::ReadCostsByRarity},
    {"SpecialPVEUnlockPlayerLevel", &M::SpecialPVEUnlockPlayerLevel, 10},
    {"TPTransferPercentage", &M::TPTransferPercentage, 10},
    {&Steps::ReadAbilityLevelCaps},
    {&Steps::ReadLootBoxHealBonus},
    {"FW_AILevel", &M::FactionFeudAILevel, 0, ReadAs::AILevel},
    {&Steps::ReadDifficulties},
    {"HealthPackHealAmount", &M::HealthPackHealAmount, 4000},
    {"HealthPackRemoveInjuryCost", &M::HealthPackRemoveInjuryCost, 1},
    {"HPRecoveryScalingWithHP", &M::HPRecoveryScalingWithHP, false},
    {"ConsumableUsageLimitPerType", &M::ConsumableUsageLimitPerType, 10},
    {"SidebarLinksAdsPreferred", &M::SidebarLinksAdsPreferred, false},
    {&Steps::ReadUpsellBags},
    {"GrabBagUpSell_TP_Default", &M::GrabBagID_TP_Upsell_Default, "TokenBag_Low"},
    {"GrabBagUpSell_Token_Default", &M::GrabBagID_Token_Upsell_Default, "TokenBag_Low"},
    {"GrabBagUpSell_Consumable", &M::GrabBagUpSell_Consumable, "Consumables_Bag_High"},
    {&Steps::ReadSubmissionGem},
    {"AllowFacebookConnect", &M::AllowFacebookConnect, true},
    {"AllowAppleConnect", &M::AllowAppleConnect, true},
    {"TBoost_ID_List", &M::LT_Boost_ID_List_In_Roster, "Boost_Laurel_Major,Boost_Challenger_Minor"},
    {"PubnubGlobalChannel_InitialPull", &M::PubnubGlobalChannelInitialPull, 9},
    {"PubnubGlobalChannel_SubsequentPull", &M::PubnubGlobalChannelSubsequentPull, 9},
    {"PubnubFactionChannel_InitialPull", &M::PubnubFactionChannelInitialPull, 9},
    {"PubnubFactionChannel_SubsequentPull", &M::PubnubFactionChannelSubsequentPull, 9},
    {"PubnubFactionFeudChannel_InitialPull", &M::PubnubFactionFeudChannelInitialPull, 9},
    {"PubnubFactionFeudChannel_SubsequentPull", &M::PubnubFactionFeudChannelSubsequentPull, 9},
    {"PostMatchPVECompletionDialogue_WrestlerID", &M::PostMatchPVECompletionDialogueWrestlerID, "SS_273"},
    {"PostMatchPVECompletionDialogue_LocID", &M::PostMatchPVECompletionDialogueLocID, "!!DIALOGUE_COMPLETE_MRGARVATH"},
    {"OfferPriorityDropNumber", &M::OfferPriorityDropCountWhenSeen, 100},
    {"PlayerSideTrainerTalentMax", &M::PlayerSideTrainerTalentMax, 10000},
    {"LeanPlumOfferUAUpdateInterval", &M::LeanPlumOfferUA_UpdateInterval, 5},
    {"DailyRewardLoopDate", &M::DailyRewardLoopDate, 0},
    {"CycleUpdateFactionState", &M::CycleUpdateFactionState, 2},
    {&Steps::ReadAutoClearRegenDuration},
    {&Steps::ReadForceRefreshApplicationTime},
    {"ActionableToastDuration", &M::ActionableToastDuration, 2},
    {"InformationalToastDuration", &M::InformationalToastDuration, 1.5f},
    {"ProgressToastDuration", &M::ProgressToastDuration, 3.5f},
    {"TermOfUseToastDuration", &M::TermOfUseToastDuration, 5},
    {"GachaMaxStars", &M::GachaMaxStars, 3},
    {"VIPToUnlockHellMode", &M::VIPToUnlockHellMode, 11},
    {"SocialBlogUrl", &M::SocialBlogUrl, PORTAL "?ingame=true"},
    {"TermOfUseToastUrl", &M::TermOfUseToastUrl, "https://larkspur.example/terms/"},
    {"FbConnectRewardCurrencyId", &M::FbConnectRewardCurrencyId, ""},
    {"FbConnectRewardCurrencyAmount", &M::FbConnectRewardCurrencyAmount, ""},
    {&Steps::ReadAppleConnectRewards},
    {"NvConnectRewardCurrencyId", &M::NvConnectRewardCurrencyId, ""},
    {"NvConnectRewardCurrencyAmount", &M::NvConnectRewardCurrencyAmount, ""},
    {"ActiveNorvaneID", &M::ActiveNorvaneID, false},
    {"SurvivalPathColor", &M::SurvivalPathColor, "#000000FF"},
    {"MaxTimesShowingLootBox", &M::MaxTimesShowingLootBox, 4},
    {"MaxTimesShowingHealthPackBoost", &M::MaxTimesShowingHealthPackBoost, 4},
    {"MaxTimesShowingSkipNormalModeOfLTTour", &M::MaxTimesShowingSkipNormalModeOfLTTour, 4},
    {"GachaOddsTurnOn", &M::GachaOddsTurnOn, false},
    {"GrabBagOddsTurnOn", &M::GrabBagOddsTurnOn, false},
    {"InvasionCanAttackColor", &M::InvasionCanAttackColor, "#09c600ff"},
    {"InvasionBattleDisputeCityDuration", &M::InvasionBattleDisputeCityDuration, 0},
    {"InvasionBattleTemporarySetDefenseCityDuration", &M::InvasionBattleTemporarySetDefenseCityDuration, 0},
    {"InvasionBattleMinimumDisputeCityDuration", &M::InvasionBattleMinimumDisputeCityDuration, 0},
    {"InvasionCannotAttackColor", &M::InvasionCannotAttackColor, "#9e9e9eff"},
    {"InvasionAILevel", &M::InvasionAILevel, 0, ReadAs::AILevel},
    {"SearchTeamCooldown", &M::SearchTeamCooldown, 600},
    {"MinNumberOfPlayerEachTeam", &M::MinMemberOfInvasionTeam, 15},
    {"MaxNumberOfPlayerEachTeam", &M::MaxMemberOfInvasionTeam, 25},
    {"RewardCalculateDuration", &M::RewardCalculateDuration, 30},
    {"InvasionTakenOverTimeout", &M::InvasionTakenOverTimeout, 0},
    {&Steps::ReadInvasionMemberAmountOfUnlockTeam},
    {"PingDuration", &M::PingDuration, 3600},
    {"InvasionMapODL", &M::InvasionMapODL, "cityBG"},
    {"InvasionPubnubPrefix", &M::InvasionPubnubPrefix, ""},
    {&Steps::ReadShardAmountToRecruitSS},
    {"SSTPToShardExchangeRate", &M::SSTPToShardExchangeRate, 0, ReadAs::RequiredInt},
    {"SpamChatMessageAllow", &M::ChatLimitNumber, 0},
    {"SpamChatLevelRequired", &M::ChatLimitLevelCondition, 3},
    {"SpamChatMessageAllowDurationHour", &M::ChatLimitTime, 1},
    {"EntourageSlotSetIDForMale", &M::EntourageSlotSetIDForMale, "MaleSet"},
    {"EntourageSlotSetIDForFemale", &M::EntourageSlotSetIDForFemale, "FemaleSet"},
    {"TagCooldown", &M::TagCooldown, 5},
    {"IsSendAnalyticServerErrorVersusMode", &M::IsSendAnalyticServerErrorVersusMode, false},
    {"SBGHighPrizeFromTier", &M::SBGHighPrizeFromTier, 5},
    {"SBGChasePrizeFromTier", &M::SBGChasePrizeFromTier, 5},
    {"SBGContentUpdateIntervalSeconds", &M::SBGContentUpdateInterval, 5},
    {"SBGItemOutAnimIntervalSeconds", &M::SBGItemOutAnimInterval, 20},
    {"SBGItemOutAnimNum", &M::SBGItemOutAnimNum, 5},
    {"SBGItemOutAnimEnable", &M::SBGItemOutAnimEnable, 1},
    {"SBGClaimedFromTierAnim", &M::SBGClaimedFromTierAnim, 5},
    {"SBGClaimedAnimIntervalSeconds", &M::SBGClaimedAnimIntervalSeconds, 5},
    {"SBGClaimedAnimNum", &M::SBGClaimedAnimNum, 3},
    {"SBGClaimedAnimEnable", &M::SBGClaimedAnimEnable, 1},
    {"SBGUnlockedFromTierAnim", &M::SBGUnlockedFromTierAnim, 5},
    {"SBGUnlockedAnimIntervalSeconds", &M::SBGUnlockedAnimIntervalSeconds, 5},
    {"SBGUnlockedAnimNum", &M::SBGUnlockedAnimNum, 3},
    {"SBGUnlockedAnimEnable", &M::SBGUnlockedAnimEnable, 1},
    {&Steps::ReadShowSBGOdds},
    {"SBGActivityTrackerUpdateInterval", &M::SBGActivityTrackerUpdateInterval, 5},
    {"SBGVaultEndingSoonSec", &M::SBGVaultEndingSoonSec, 300},
    {"SBGActivityTrackerLimitTier1MsgNum", &M::SBGActivityTrackerLimitTier1MsgNum, 10},
    {"SBGActivityTrackerLimitTier2MsgNum", &M::SBGActivityTrackerLimitTier2MsgNum, 10},
    {"SBGActivityTrackerLimitTier3MsgNum", &M::SBGActivityTrackerLimitTier3MsgNum, 10},
    {"SBGActivityTrackerLimitTier1MsgInterval", &M::SBGActivityTrackerLimitTier1MsgInterval, 30},
    {"SBGActivityTrackerLimitTier2MsgInterval", &M::SBGActivityTrackerLimitTier2MsgInterval, 30},
    {"SBGActivityTrackerLimitTier3MsgInterval", &M::SBGActivityTrackerLimitTier3MsgInterval, 30},
    {"SubscriptionBackupDuration", &M::SubscriptionBackupDuration, 1800},
    {"NumberOfNextScheduledRewards", &M::NumberOfNextScheduledRewards, 4},
    {"DefaultSubsGroupID", &M::DefaultSubsGroupID, "Bronze"},
    {"GoogleSubsFAQURL", &M::GoogleSubsFAQURL, ""},
    {"TimeoutCheckMissPurchase", &M::TimeoutCheckMissPurchase, 86400},
    {&Steps::ReadSubsBronzeDurationShouldBeHidden},
    {"GachaEventPremiumTutorialID", &M::GachaEventPremiumTutorialID, "GACHAEVENT_PREMIUM_TUTORIAL"},
    {"FTUEBrannocCorwellId", &M::FTUEBrannocCorwellId, "SS_1321B"},
    {"FTUEDailyMissionId", &M::FTUEDailyMissionId, "DM_ROAD"},
    {"NewbieRBELevelRequire", &M::NewbieRBELevelRequire, 0},
    {"ShowingDailyMissionAfterFTUEBlueprintIds", &M::ShowingDailyMissionAfterFTUEBlueprintIds, "ModularFTUE_Kelden_R33"},
    {"PromptAndroidEnable", &M::PromptAndroidEnable, false},
    {"PromptIOSEnable", &M::PromptIOSEnable, false},
    {"PromptDataSizeThreshold", &M::PromptDataSizeThreshold, 25},
    {"PromptCellularEnable", &M::PromptCellularEnable, false},
    {"PromptWifiEnable", &M::PromptWifiEnable, false},
    {"PromptNerverShowAgainEnable", &M::PromptNerverShowAgainEnable, false},
    {"PromptShowR43", &M::PromptShowR43, false},
    {"RBEShowTimeAfterEnd", &M::RBEShowTimeAfterEnd, 0},
    {&Steps::ReadRulesBasedEventsEndHours},
    {"SpamInvasionChatMessageAllow", &M::InvasionChatLimitNumber, 0},
    {"SpamInvasionChatLevelRequired", &M::InvasionChatLimitLevelCondition, 3},
    {"SpamInvasionChatMessageAllowDurationHour", &M::InvasionChatLimitTime, 1},
    {"CheckReplay", &M::VerifyBattleData, false},
    {"EnableSaveReplay", &M::EnableSaveReplay, false},
    {"EnableSaveBattleLog", &M::EnableSaveBattleLog, false},
    {&Steps::ReadHomeScreenOrder},
    {"InvasionEnergyCostPerBattle", &M::InvasionEnergyCostPerBattle, 1},
    {"LimitTotalFactionChatEntries", &M::LimitTotalFactionChatEntries, 1000},
    {"IsAvoidDuplicateChatMessage", &M::IsAvoidDuplicateChatMessage, true},
    {"GetTokenBagsInterval", &M::GetTokenBagsInterval, 100},
    {&Steps::ReadUpsellBagsR35},
    {"GrabBagUpSell_TP_MoveLevel_Range_R35", &M::GrabBagUpSell_TP_MoveLevel_Range_R35, "5,8,10,13"},
    {"GrabBagUpSell_TP_Switch_Multiple_Offer", &M::GrabBagUpSell_TP_Switch_Multiple_Offer, true},
    {&Steps::ReadStarFillCurrencyRequirements},
    {"LTVNonSubs", &M::LTVNonSubs, 9.99f},
    {"LTVSubsOnePack", &M::LTVSubsOnePack, 24.99f},
    {"EnableLightsOnHomeScreen", &M::EnableLightsOnHomeScreen, false},
    {&Steps::ReadVideoAdsSectionID},
    {"OfferTimerThresholdShow", &M::OfferTimerThresholdShow, -1},
    {&Steps::ReadStoreOffers},
    {"SCSDelayRequestSecond", &M::SCSDelayRequestSecond, 60},
    {"MinSSStarCanEquipBelt", &M::MinSSStarCanEquipBelt, 3},
    {"BeltInvExtPrice", &M::BeltInventoryExtendPrice, "HardCurrency:250"},
    {"BeltInvExtAmount", &M::BeltInventoryExtendAmount, 1},
    {"RuneInvExtPrice", &M::RuneInventoryExtendPrice, "HardCurrency:250"},
    {"RuneInvExtAmount", &M::RuneInventoryExtendAmount, 1},
    {"ForceUpdateBeltRuneDataPeriod", &M::ForceUpdateBeltRuneDataPeriod, 7},
    {"BeltLimit", &M::BaseBeltInventoryLimit, 200},
    {"RuneLimit", &M::BaseRuneInventoryLimit, 200},
    {"BuffRuneDefaultODL", &M::BuffRuneDefaultODL, ""},
    {"BeltDefaultODL", &M::BeltDefaultODL, ""},
    {"MinLvlForBelt", &M::MinLvlForBelt, 3},
    {"RuneUpgradeSubs", &M::RuneUpgradeSubs, ""},
    {"AdsRequestResetHour", &M::AdsRequestResetHour, 5},
    {"AdsRequestResetDaily", &M::AdsRequestResetDaily, 70},
    {"AdsLimitDailyReset", &M::AdsLimitDailyReset, 0},
    {"SkillRuneSubs", &M::SkillRuneSubs, ""},
    {&Steps::ReadIsHideSkillRune},
    {&Steps::ReadSRC},
    {"SkillRuneRegenPeriodUnit", &M::SkillRuneRegenPeriodUnit, 0},
    {"DodgedAbilityCost", &M::DodgedAbilityCost, 3},
    {"SRCRegenRetry", &M::SRCRegenRetry, 0},
    {"IndirectSubmissionPriority", &M::IndirectSubmissionPriority, 0},
    {"AdjacentSubmissionPriority", &M::AdjacentSubmissionPriority, 0},
    {&Steps::ReadFeatureIcons},
    {"FactionFeudBanner", &M::FactionFeudBanner, "UI/Book/banner/Tile_FactionFeud"},
    {"R42ManagerSubs", &M::LaurelRewardEventSubsID, ""},
    {"LeagueTransitionLevel", &M::LeagueTransitionLevel, 4},
    {"ReactivationVariable", &M::SCSReactivationKey, "ReactivationReward"},
    {&Steps::ReadQuickAccessBar},
    {"QABLimit", &M::QuickAccessBarLimit, 5},
    {&Steps::ReadMaxDayToShowTimer},
    {&Steps::ReadValidSKU},
    {"IsBattleEnvEnable", &M::IsBattleEnvEnable, false},
    {"BattleEnvName", &M::BattleEnvName, "Event"},
    {&Steps::ReadIsSSManageEnable},
    {"RBEUpcomingDuration", &M::RBEUpcomingDuration, 0},
    {"DefaultRBEDeeplink", &M::DefaultRBEDeeplink, ""},
    {"GlobalToastTimer", &M::GlobalToastTimer, 0},
    {"RBE_HFNP_CooldownTimer", &M::HealthyFactionPopupCooldownTimer, 86400},
    {"RBE_HFNP_NoFactionBanner", &M::HealthyFactionPopup_NoFactionBanner, "Default"},
    {"FactionRecruitmentHubBanner", &M::FactionRecruitmentHubBanner, "Default"},
    {"ShouldSubsTorvoChannel", &M::ShouldSubsTorvoChannel, false},
    {"ChatAllowInterval", &M::ChatAllowInterval, 1},
    {"UpsellOfferLimitedAmount", &M::UpsellOfferLimitedAmount, 10},
    {"RemoveTutorialDone", &M::RemoveTutorialDone, 0},
    {"WebPortalDomain", &M::WebPortalDomain, PORTAL},
    {&Steps::ReadFactionSoloQuestReward},
    {&Steps::ReadFactionGroupQuestTierRanges},
    {"TriggerFactionCurrencyConversion", &M::TriggerFactionCurrencyConversion, false},
    {"EnableWebPortalFactionProfiles", &M::EnableWebPortalFactionProfiles, false},
    {"EnableWebPortalPlayerProfiles", &M::EnableWebPortalPlayerProfiles, false},
    {"NewExpeditionRewardCurrency", &M::NewExpeditionRewardCurrency, false},
    {"MaxShowRarityRune", &M::MaxShowRarityRune, 3},
    {"MaxShowTierRune", &M::MaxShowTierRune, 4},
    {"IDFAMacroCooldown", &M::IDFAMacroCooldown, 86400},
    {"IDFAMicroCooldown", &M::IDFAMicroCooldown, 900},
    {"IDFAMacroCap", &M::IDFAMacroCap, 3},
    {"IDFACreativeCap", &M::IDFACreativeCap, 10},
    {"IDFARemoteEnable", &M::IDFARemoteEnable, false},
    {&Steps::ReadIDFALocationCap},
    {"EnableLockedMentorByLeagueLvl", &M::EnableLockedMentorByLeagueLvl, false},
    {"ModularFTUEDamageCap", &M::ModularFTUEDamageCap, 10},
    {"TimeToShowBattleIdlePoupup", &M::TimeToShowBattleIdlePoupup, 300},
    {"PortalRegisterUri", &M::PortalGrandTourRegisterUri, PORTAL},
    {"PortalBuyTicketGrandTourUri", &M::PortalBuyTicketGrandTourUri, PORTAL},
    {"LeagueRequirementLocalNotificationGrandTour", &M::LeagueRequirementLocalNotificationGrandTour, 5},
    {"NotiTimeBeforeGrandTourqualificationRoundStart", &M::NotiTimeBeforeGrandTourqualificationRoundEnd, 21600},
    {"PortalGrandTournamentUri", &M::PortalGrandTournamentUri, PORTAL "tournament"},
    {&Steps::ReadNotiOptInFirstTimeReward},
    {"NotiResurfaceTime", &M::NotiResurfaceTime, 1440},
    {&Steps::ReadNotiSchedule},
    {&Steps::ReadDailyRewardResetTime},
    {"DailyStreakMaxDay", &M::DailyStreakMaxDay, 7},
    {"TimeToShowNewRewardNoti", &M::TimeToShowNewRewardNoti, 1},
    {"TimeToShowDailyStreakNoti", &M::TimeToShowDailyStreakNoti, 1},
    {&Steps::ReadDailyChanceMultipliers},
    {&Steps::ReadFreeBagTPs},
    {"DailyStreakAnimNumber", &M::DailyStreakAnimNumber, "1,1,1,1,1,1,1,1,1,1,1,1,1,1,1,1,1,1"},
    {"StipulationLeaderBoardIntervalSeconds", &M::StipulationLeaderBoardIntervalSeconds, 600},
    {"StipulationLeaderboardRankCap", &M::StipulationLeaderboardRankCap, 100},
    {"MaxFBLobbyPerFaction", &M::MaxFBLobbyPerFaction, 10},
    {"FBMemberReadyRequirement", &M::FBMemberReadyRequirement, 1},
    {"FBTimeToKickMember", &M::FBTimeToKickMember, 60},
    {"FBLimitQuitNumber", &M::FBLimitQuitNumber, 1},
    {"FocusedCurrencyID", &M::FocusedSubClassCurrencyID, "SoftCurrency"},
    {"ChaoticCurrencyID", &M::ChaoticSubClassCurrencyID, "SoftCurrency"},
    {"AggressiveCurrencyID", &M::AggressiveSubClassCurrencyID, "SoftCurrency"},
    {"DefensiveCurrencyID", &M::DefensiveSubClassCurrencyID, "SoftCurrency"},
    {"BossResurrectTimeLimit", &M::BossResurrectTimeLimit, 5},
    {&Steps::ReadBossResurrectCost},
    {"FBLeaderInviteTimeInSeconds", &M::FBLeaderInviteTimeInSeconds, 60},
    {"FBTimeToJoinLobbyAfterKick", &M::FBTimeToJoinLobbyAfterKick, 60},
    {"FBStartBattleWarningCountdown", &M::FBStartBattleWarningCountdown, 5},
    {"FBInvitationToastTime", &M::FBInvitationToastTime, 3},
    {"BossPlayerTurnTimer", &M::BossPlayerTurnTimer, 60},
    {"ExpiredBossTurnTimer", &M::ExpiredBossTurnTimer, 60},
    {"FBReconnectGracePeriod", &M::FBReconnectGracePeriod, 300},
    {"FBQuitterBlockTime", &M::FBQuitterBlockTime, 120},
    {"LockGlobalBossLevel", &M::LockGlobalBossLevel, 2147483647},
    {"TimeToSavePlayerLog", &M::TimeToSavePlayerLog, 10},
    {"MaxLineOfPlayerLog", &M::MaxLineOfPlayerLog, 500},
    {"FBPropLimit", &M::FBPropLimit, 5},
    {"FBAFKThreshold", &M::FBAFKThreshold, 120},
    {"MinBossTurnTimer", &M::MinBossTurnTimer, 5},
    {"MaxOffersInHome", &M::MaxOffersInHome, 10},
    {"GachaGuaranteedRewardOnTop", &M::GachaGuaranteedRewardOnTop, false},
    {"FbNewRoomToastCooldown", &M::FbNewRoomToastCooldown, 30},
    {"DisableFreezePinMeter", &M::DisableFreezePinMeter, false},
    {"EnableIOSRestorePurchase", &M::EnableIOSRestorePurchase, false},
    {"WgtMaxBattleTime", &M::WgtMaxBattleTime, 3600},
    {"EnableWgtMaxBattleTimer", &M::EnableWgtMaxBattleTimer, false},
    {"ResetBossDiffDefeatedWarningOdl", &M::ResetBossDiffDefeatedWarningOdl, "ResetBossDiffDefeatedWarningOdl_miscNull"},
    {"FBLeaderBoardIntervalSeconds", &M::FactionBossLeaderBoardIntervalSeconds, 60},
    {"WaitBeforeForceUpdateBeltRuneDataAdditionMinutes", &M::WaitBeforeForceUpdateBeltRuneDataAdditionMinutes, 100},
    {"MaxDaysChatMessageCanDisplay", &M::MaxDaysChatMessageCanDisplay, 90},
    {"WebPortalFactionProfilePath", &M::WebPortalFactionProfilePath, PORTAL},
    {"WebPortalFactionScoutMissionURL", &M::WebPortalFactionScoutMissionURL, PORTAL},
    {"FactionFeudLeaveSearchingIntervalSeconds", &M::FactionFeudLeaveSearchingIntervalSeconds, 330},
    {"FactionFeudWaitingTimeToLeaveSearching", &M::FactionFeudWaitingTimeToLeaveSearching, 60},
    {"GPGSSignInTimeOut", &M::GPGSSignInTimeOut, 5},
    {"IOSAccountDeletionURL", &M::IOSAccountDeletionURL, "https://support.larkspur.example/contact/"},
    {"AutoPlayDelay", &M::AutoPlayDelay, 5},
    {"AutoPlayCooldown", &M::AutoPlayCooldown, 5},
    {"SpeedUpCooldown", &M::SpeedUpCooldown, 5},
    {"SpeedUpUnlockValue", &M::SpeedUpUnlockValue, 1.25f},
    {"ListUserIdToForceClearCache", &M::ListUserIdToForceClearCache, ""},
    {"DisableMomentPosterToast", &M::DisableMomentPosterToast, false},
};

void MiscParams::Read(const Record& record)
{
    for (const Setting& setting : kSettings) setting.Read(*this, record);
}

// ---- The table behind them

static std::atomic<MiscParams*> s_current = new MiscParams;

MiscParams& MiscParams::Instance() { return *s_current; }

// Reads on a worker thread into a copy, which then replaces the settings as a whole.
class MiscParamsTable : public DataTable {
public:
    static MiscParamsTable& Instance();
    int GetDataCount() const override { return 0; }

private:
    void Clear() override {} // settings last until the next load
    void ReadBytes(std::shared_ptr<const std::string> bytes) override
    {
        const auto list = ReadProto<MiscParamsProto>(*bytes);
        if (list.items().empty()) return;
        ValueMap settings;
        for (const MiscParamsDataRaw& item : list.items()) settings.Set(item.parameter(), item.value());
        auto made = std::make_unique<MiscParams>(MiscParams::Instance());
        Value map(std::move(settings));
        Guarded("settings", [&] { made->Read(Record(map)); });
        // Whoever reads the old ones just now is done long before the next load.
        static std::unique_ptr<MiscParams> s_previous;
        s_previous.reset(s_current.exchange(made.release()));
    }
};
BATCH_TABLE(15, MiscParamsTable, "db_MiscParams.data", TableFormat::Protobuf)

// ---- What is worked out from them

Color MiscParams::HexToColor(std::string_view text)
{
    std::string digits = ReplaceAll(ReplaceAll(text, "0x", ""), "#", "");
    Color color;
    if (digits.size() < 6 || !Color::TryParse(digits.substr(0, digits.size() == 8 ? 8 : 6), color)) return Color();
    return color;
}

DateTime MiscParams::ParseTicketDate(std::string_view text)
{
    DateTime date;
    if (DateTime::TryParse(text, date)) return date.As(Zone::Utc);
    List<std::string> parts = Split(text, ',');
    if (parts.Count() > 1) {
        static constexpr std::string_view kDays[] = {"Sunday", "Monday", "Tuesday", "Wednesday", "Thursday", "Friday", "Saturday"};
        auto day = std::find(std::begin(kDays), std::end(kDays), parts[0]);
        List<std::string> time = Split(parts[1], ':');
        uint8_t hour = 0, minute = 0;
        const bool isTime = time.Count() >= 2 && TryParseNumber(time[0], hour) && TryParseNumber(time[1], minute) && hour < 24 && minute < 60;
        if (day != std::end(kDays) && isTime)
            return TFUtils::ServerTimeNextDate(WeekDay(day - std::begin(kDays)), hour, minute);
    }
    return TFUtils::ServerTimeNextDate(WeekDay::Sunday, 0, 0);
}

void MiscParams::ParseRarityTier(std::string_view text, int& rarity, int& tier)
{
    rarity = 2, tier = 0;
    List<std::string> parts = Split(text, '_');
    if (parts.Count() != 2) return;
    rarity = ParseNumber<int>(parts[0]);
    std::optional<WrestlerTier> named = Parse<WrestlerTier>(parts[1]);
    if (!named) throw ArgumentError("no tier " + parts[1]);
    tier = int(*named);
}

void MiscParams::SetIsSSManageEnable(bool enable)
{
    IsSSManageEnable = enable;
    EraIsSSManageEnable = "Era_Modern";
    BattleEnvName = "ZOMB";
}

int MiscParams::GetBossBattleResurrectCost(int index) const
{
    static const List<int> kUsual = {100, 200, 300, 500};
    const List<int>& costs = BossResurrectCost.empty() ? kUsual : BossResurrectCost;
    return costs[size_t(std::clamp(index, 0, costs.Count() - 1))];
}

int MiscParams::GetResurrectionCost(int rarity, int resurrectionsUsed) const
{
    size_t i = size_t(rarity - 1);
    if (i >= ResurrectCost.size() || i >= ResurrectCostIncrease.size()) return INT_MAX;
    return ToInt(double(ResurrectCost[i]) + double(resurrectionsUsed) * ResurrectCostIncrease[i]);
}
int MiscParams::GetRecoveryFromInjuryCost(int rarity) const { return rarity <= InjuryRecoveryCost.Count() ? InjuryRecoveryCost[size_t(rarity - 1)] : INT_MAX; }
int MiscParams::GetInjuryMinute(int rarity) const { return rarity <= InjuryMinute.Count() ? InjuryMinute[size_t(rarity - 1)] : INT_MAX; }

DateTime MiscParams::FightCardTicketRestoreDate() const
{
    bool passed = TFUtils::ServerTimeUtc().ToUnix() >= m_ticketRestoreDate.ToUnix();
    return passed ? m_ticketRestoreDate.AddDays(7) : m_ticketRestoreDate;
}

bool MiscParams::IsDifficultyOpen(int difficulty, const ChapterData& chapter) const
{
    switch (chapter.QuestLine()) {
    case QuestLineEnum::Tutorial:
    case QuestLineEnum::Main: return DifficultyAvailabilityPVEMain[size_t(difficulty)];
    case QuestLineEnum::Special:
    case QuestLineEnum::Event:
    case QuestLineEnum::Recurrent: return DifficultyAvailabilityPVEMission[size_t(difficulty)];
    case QuestLineEnum::Daily: return DifficultyAvailabilityPVEDaily[size_t(difficulty)];
    default: return false;
    }
}

bool MiscParams::CanLeagueUnlock(int difficulty, const Ptr<ChapterData>& chapter) const
{
    if (!chapter || difficulty >= DifficultyTypeCount) return false;
    return !ChapterManager::Instance()->GetChapterMapTemplateID(std::string(chapter->ID), difficulty).empty() && IsDifficultyOpen(difficulty, *chapter);
}
bool MiscParams::CanLeagueUnlock(int difficulty, const std::string& leagueId) const
{
    return CanLeagueUnlock(difficulty, ChapterDataManager::Instance().GetData(leagueId));
}
