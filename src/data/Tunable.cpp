/*
 * Reads the game's tunable settings from one record into MiscParams. ListTunables gives the
 * settings, each with a key or label and a way to read it, and ReadAll goes through them from top
 * to bottom. Small readers turn a text into a number, a colour, a list or several fields at once;
 * those named Strict have no fallback for bad text, while many others put in a default or zero. An
 * exception from a reader ends the whole pass, so the order of the list decides what is still set
 * after a bad value.
 */
#include "data/Tunable.h"

#include "data/GameConstants.h"
#include "engine/core/Format.h"
#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/core/Numbers.h"
#include "engine/core/Text.h"
#include "engine/system/Device.h"

#include <climits>

namespace {

using M = MiscParams;
using enum Tunable::IfAbsent;

// ---- Numbers

int Rounded(const std::string& text) { return ToInt(RoundHalfUp(ParseNumber<double>(text))); }

// For settings where bad text must not end the pass: whatever TryParseNumber refuses becomes the
// given default. Good text is read as a double first, so a whole-number setting may be written
// with a fraction; "2.6" gives 3.
int RoundedOr(const std::string& text, int otherwise)
{
    double number;
    return TryParseNumber(text, number) ? ToInt(RoundHalfUp(number)) : otherwise;
}

// Unlike RoundedOr this parses straight into an int and does no rounding. A refused text gives 0,
// so a caller cannot tell it from a written 0.
int WholeOrZero(const std::string& text)
{
    int number;
    return TryParseNumber(text, number) ? number : 0;
}

// There is no fallback: when ParseNumber throws on a text, the pass in ReadAll ends, and the
// settings behind this one stay unread.
void ReadStrictFloat(const std::string& text, float& number) { number = ParseNumber<float>(text); }
void ReadStrictInt(const std::string& text, int& number) { number = Rounded(text); }
// Rounds before it divides, so only whole percents survive: "15" gives 0.15 and "12.4" gives 0.12.
// The fields hold fractions of 1, not percents, and a bad text gives 0.
void ReadPercent(const std::string& text, float& fraction) { fraction = float(RoundedOr(text, 0)) / 100; }
// Rounding comes first here too, so "0.2" counts as off, while "-1" and "2" count as on.
void ReadNonZero(const std::string& text, bool& isOn) { isOn = RoundedOr(text, 0) != 0; }
void ReadDaysAsSeconds(const std::string& text, int& seconds)
{
    constexpr int kUsualDays = 21;
    // The product is formed as a double because, at 86,400 seconds a day, an int would overflow
    // from 24,856 days on. A text that is not a number stands for 21 days, which gives 1,814,400
    // seconds.
    seconds = ToInt(double(RoundedOr(text, kUsualDays)) * GameConstants::SECONDS_IN_DAY);
}

template <class Number>
void ReadIntAs(const std::string& text, Number& number)
{
    // The number is rounded to an int before the cast, so even a float field gets a whole number:
    // "1.7" becomes 2.0. A bad text gives 0.
    number = Number(RoundedOr(text, 0));
}

// Levels from 6 on need the AI that scores priorities, which a table must switch on.
void ReadAILevel(const std::string& text, int& level)
{
    level = RoundedOr(text, 0);
    // AILevelToUsePriorityScore must have been read by now, and it stands first in the list. While
    // it is -1, a level of 8 becomes 5; with any other value it stays 8.
    if (M::AILevelToUsePriorityScore == -1) level = std::min(level, 5);
}

// The game has no such cap any more, whatever the table says.
void ReadNoCap(const std::string&, int& cap) { cap = INT_MAX; }

// ---- Other single values

void ReadColor(const std::string& text, Color& color) { color = M::HexToColor(text); }
void ReadTicketDate(const std::string& text, DateTime& date) { date = M::ParseTicketDate(text); }
void ReadParam(const std::string& text, ParamValue& value) { value = ParseParam(text); }
// Case and surrounding blanks do not matter, so " TRUE " switches it on. Any other text gives
// false and does not end the pass.
void ReadOnlyTrue(const std::string& text, bool& isOn) { isOn = EqualIgnoringCase(Trim(text), "true"); } // not even "1"

template <NamedEnum Enum>
void ReadMember(const std::string& text, Enum& member)
{
    // The member is assigned only after the name has been recognised, so a bad name leaves the old
    // one in place. The FormatError then ends the pass, unlike the number readers that fall back
    // to 0.
    const std::optional<Enum> named = Parse<Enum>(text);
    if (!named) throw FormatError("\"" + text + "\" is not one of its names");
    member = *named;
}

// ---- Lists with "," between their items

void ReadTexts(const std::string& text, List<std::string>& items) { items = Split(text, ','); }

// For lists written with blanks after the commas: "A, B" gives "A" and "B", so that later
// comparisons with an ID can succeed. ReadTexts hands the items on just as Split gives them.
void ReadTrimmedTexts(const std::string& text, List<std::string>& items)
{
    items.clear();
    for (const std::string& item : Split(text, ',')) items.emplace_back(Trim(item));
}

// A bad item becomes 0 and keeps its place, so the items behind it do not shift: "5,x,10" gives 5,
// 0, 10. The list always has one number for each item of the text.
void ReadNumbers(const std::string& text, List<int>& numbers)
{
    // The fields outlive one load, so the list is emptied before anything is added; otherwise a
    // second load would double it.
    numbers.clear();
    for (const std::string& item : Split(text, ',')) numbers.Add(WholeOrZero(item));
}

// An empty text keeps the numbers that are already there, whether they were set in code or by an
// earlier load. ReadNumbers on its own would replace them.
void ReadNumbersUnlessEmpty(const std::string& text, List<int>& numbers)
{
    if (!text.empty()) ReadNumbers(text, numbers);
}

// Parses each item straight into an int and has no fallback. The list is cleared and then filled
// item by item, so when an item throws, those before it remain in the list and the old ones are
// gone.
void ReadStrictNumbers(const std::string& text, List<int>& numbers)
{
    numbers.clear();
    for (const std::string& item : Split(text, ',')) numbers.Add(ParseNumber<int>(item));
}

// Like ReadStrictNumbers, but each item passes through Rounded, so "1.2,26" gives 1 and 26. The
// numbers come out in the order of the text; nothing here sorts them.
void ReadStrictRoundedNumbers(const std::string& text, List<int>& numbers)
{
    numbers.clear();
    for (const std::string& item : Split(text, ',')) numbers.Add(Rounded(item));
}

// Puts in the default itself, so a table whose entry is present but empty also gets seven caps of
// 1. A text with fewer items gives a shorter list, as nothing fills it up to seven.
void ReadLocationCaps(const std::string& text, List<int>& caps) { ReadNumbers(text.empty() ? "1,1,1,1,1,1,1" : text, caps); }

// Adds to what earlier loads have left.
void AddBillingPeriods(const std::string& text, List<BILLING_PERIOD>& periods)
{
    for (const std::string& name : Split(text, ',')) {
        BILLING_PERIOD period;
        ReadMember(name, period);
        // Since the list is never cleared here, this test keeps a second load of the same table,
        // or a name written twice, from adding a period again. A period that a newer table no
        // longer names stays in the list.
        if (!periods.Contains(period)) periods.Add(period);
    }
}

// Of "2:100,5:20" the "2" and the "5". A single entry changes nothing.
void ReadChanceMultipliers(const std::string& text, List<std::string>& multipliers)
{
    const List<std::string> entries = Split(text, ',');
    // Leaves the old list alone, so the clearing must stay behind this line. The default
    // "2:100,5:20" has two entries and passes.
    if (entries.Count() < 2) return;
    multipliers.clear();
    // The part behind the colon is dropped. An entry without a colon is taken whole, so "2,5"
    // gives the same list as "2:100,5:20".
    for (const std::string& entry : entries) multipliers.Add(Split(entry, ':')[0]);
}

// Puts TP_Color_None in front of whatever the table names, so it has index 0 and the table's own
// entries start at index 1: "TP_Color_Red,TP_Color_Blue" gives three items. A table that names
// TP_Color_None as well has it twice.
void ReadFreeBagTPs(const std::string& text, List<std::string>& currencies) { currencies = Split("TP_Color_None," + text, ','); }

// "23:59:59", or less of it.
void ReadTimeOfDay(const std::string& text, List<int>& time)
{
    const List<std::string> parts = Split(text, ':');
    // The list always has three numbers, for hours, minutes and seconds. Starting from zeros lets
    // a shorter text count: "8:30" becomes 8, 30, 0.
    time.assign(3, 0);
    for (size_t i = 0; i < parts.size(); ++i) {
        // Keeps the write below within the three places. A fourth part, as in "1:2:3:4", throws,
        // and by then the first three have been stored.
        if (i == time.size()) throw FormatError("it has more than hours, minutes and seconds");
        time[i] = WholeOrZero(parts[i]);
    }
}

// ---- JSON

List<int> NumbersOf(const Value& list)
{
    List<int> numbers;
    for (const Value& number : list.List()) numbers.Add(number.To<int>());
    return numbers;
}

void ReadJsonNumbers(const std::string& text, List<int>& numbers)
{
    Value list;
    // Bad JSON ends the pass here, while ReadJsonNumbersByName takes it as no entries at all. The
    // old numbers stay, because the field is assigned only below.
    if (!Json::TryParse(text, list)) throw FormatError("it is no JSON");
    // A JSON null gives an empty list instead of being asked for its elements. "[100,200,300,500]"
    // gives four numbers in that order.
    numbers = list.IsNull() ? List<int>() : NumbersOf(list);
}

// {"A": [1, 2], "B": [3]}. A text that is no JSON at all counts as empty.
void ReadJsonNumbersByName(const std::string& text, Map<std::string, List<int>>& lists)
{
    // Cleared before parsing, so a text that cannot be read removes the names of an earlier load
    // rather than keeping them.
    lists.clear();
    Value object;
    if (!Json::TryParse(text, object) || object.IsNull()) return;
    for (const auto& [name, list] : object.Map()) lists.Set(name, NumbersOf(list));
}

// ---- Texts that fill two fields

// "id:amount"; both are empty without an amount.
void ReadReward(const std::string& text, std::string& id, std::string& amount)
{
    // "Gold:5:x" gives the id "Gold" and the amount "5"; parts behind the second are ignored. The
    // amount stays a text and is not checked to be a number.
    const List<std::string> parts = Split(text, ':');
    id = parts.Count() > 1 ? parts[0] : "";
    amount = parts.Count() > 1 ? parts[1] : "";
}

// Most readers get a single field; this one and the next take the whole MiscParams because one
// text fills two fields there.
void ReadAppleReward(const std::string& text, M& params) { ReadReward(text, params.AppleConnectRewardId, params.AppleConnectRewardAmount); }

void ReadSoloQuestReward(const std::string& text, M& params)
{
    ReadReward(text, params.FactionSoloQuestRewardId, params.FactionSoloQuestRewardAmount);
}

// Same form as in ReadReward, but the quantity is an int and so is parsed here, without a fallback
// for a part that is no number. A text without a colon gives an empty type and 0.
void ReadOptInReward(const std::string& text, M& params)
{
    const List<std::string> parts = Split(text, ':');
    params.NotiOptInFirstTimeRewardType = parts.Count() > 1 ? parts[0] : "";
    params.NotiOptInFirstTimeRewardQuantity = parts.Count() > 1 ? ParseNumber<int>(parts[1]) : 0;
}

void ReadRefreshTime(const std::string& text, M& params)
{
    constexpr int kUsualSeconds = 600;
    // A bad text gives 600 seconds, that is ten minutes. A readable negative number is not
    // replaced; it throws in the next line and ends the pass.
    params.ForceRefreshApplicationTime = RoundedOr(text, kUsualSeconds);
    if (params.ForceRefreshApplicationTime < 0) throw OverflowError("it is negative");
    // The same span again in the unit of Duration, so the two fields have to change together. It
    // is computed after the check and so is never set from a negative time.
    params.ForceRefreshApplicationTick = params.ForceRefreshApplicationTime * Duration::kSecond;
}

// "true,unused,Era_Modern". Any other number of parts changes nothing.
void ReadSSManage(const std::string& text, M& params)
{
    const List<std::string> parts = Split(text, ',');
    if (parts.Count() != 3) return;
    // Case does not matter, so "TRUE,x,Era_Modern" switches it on. The middle part is not looked
    // at, but it must be there to make the count three.
    params.IsSSManageEnable = EqualIgnoringCase(parts[0], "true");
    params.EraIsSSManageEnable = parts[2];
}

// ---- Families of keys

void ReadCostsByRarity(const Record& file, M& params)
{
    // Gives one number per rarity, with rarity 1 at index 0, so a lookup has to subtract one. The
    // length comes from WrestlerRarityMax, which must be read earlier in the list; with 10 the
    // keys run from ResurrectCost_1Star to ResurrectCost_10Star. The lists are built anew, so
    // nothing of an earlier load remains.
    const auto byRarity = [&](std::string_view keyPattern, int otherwise) {
        List<int> numbers;
        for (int rarity = 1; rarity <= params.WrestlerRarityMax; ++rarity)
            numbers.Add(RoundedOr(file.Text(Format(keyPattern, rarity)), otherwise));
        return numbers;
    };
    // INT_MAX puts a rarity without a readable cost out of reach, where 0 would make it free.
    // Adding a positive number to such a value overflows an int.
    params.ResurrectCost = byRarity("ResurrectCost_{0}Star", INT_MAX);
    params.ResurrectCostIncrease = byRarity("ResurrectCostIncrease_{0}Star", INT_MAX);
    params.InjuryRecoveryCost = byRarity("InjuryCost_{0}Star", INT_MAX);
    // 10,000 minutes are just under seven days, a long but finite time for a rarity without a
    // readable one.
    params.InjuryMinute = byRarity("InjuryTimeInMin_{0}Star", 10000);
}

// Fills 18 slots in the order of the loops, three tiers for each number of stars, so the slot is
// (stars - 1) * 3 plus 0, 1 or 2. AbilityLevelCapFor4StarSilver goes to 3 * 3 + 1 = 10. The
// defaults are 2 up to three stars and 10 from four on. Changing the order of the tiers would move
// the caps to other slots.
void ReadAbilityLevelCaps(const Record& file, M& params)
{
    size_t slot = 0;
    for (int stars = 1; stars <= 6; ++stars)
        for (const char* tier : {"Bronze", "Silver", "Gold"})
            file.Read(Format("AbilityLevelCapFor{0}Star{1}", stars, tier), params.AbilityLevelCapByTier[slot++], stars <= 3 ? 2 : 10);
}

// The keys count from 1 and the array from 0, so FW_LootBoxHealBonus_1 lands in slot 0. The
// defaults 2, 3 and 5 rise with the slot.
void ReadLootBoxHealBonuses(const Record& file, M& params)
{
    file.Read("FW_LootBoxHealBonus_1", params.LootBoxHealBonus[0], 2);
    file.Read("FW_LootBoxHealBonus_2", params.LootBoxHealBonus[1], 3);
    file.Read("FW_LootBoxHealBonus_3", params.LootBoxHealBonus[2], 5);
}

void ReadOpenDifficulties(const Record& file, M& params)
{
    // Gives one flag per difficulty, indexed by the difficulty itself. It needs
    // DifficultyTypeCount, so the entry DifficultyTypeMax has to stand earlier in the list. With a
    // count of 3 it asks for difficulties 1 and 2, and one that the table does not name stays
    // closed.
    const auto byDifficulty = [&](std::string_view keyPattern) {
        List<char> areOpen;
        for (int difficulty = 0; difficulty < params.DifficultyTypeCount; ++difficulty) {
            bool isOpen = true; // the lowest always is
            if (difficulty > 0) file.Read(Format(keyPattern, difficulty), isOpen, false);
            areOpen.Add(isOpen);
        }
        return areOpen;
    };
    params.DifficultyAvailabilityPVEMain = byDifficulty("Difficulty_{0}_PVE_Regular");
    params.DifficultyAvailabilityPVEMission = byDifficulty("Difficulty_{0}_PVE_Mission");
    params.DifficultyAvailabilityPVEDaily = byDifficulty("Difficulty_{0}_PVE_Daily");
    // The loops above simply do not run for a count of 0 or less, and the three lists are then
    // empty. The throw ends the pass, so nothing behind this entry is read with such a count.
    if (params.DifficultyTypeCount < 1) throw OverflowError("DifficultyTypeMax is below 1");
}

// Only the first six of the nine slots are written; slots 6 to 8 keep what they had. The order of
// the colours is the order of the slots, so Black is 0 and Purple is 5, and reordering them would
// move the bags.
void ReadByColor(const Record& file, std::string_view keyPattern, std::string_view otherwise, std::string (&bags)[9])
{
    size_t slot = 0;
    for (const char* color : {"Black", "Red", "Blue", "Green", "Yellow", "Purple"})
        bags[slot++] = file.Text(Format(keyPattern, color), otherwise);
}

// A colour without an entry gets TPBag_Mid for TP and TokenBag_Low for tokens. The keys are formed
// like GrabBagUpSell_TP_Red and GrabBagUpSell_Token_Red.
void ReadUpsellBags(const Record& file, M& params)
{
    ReadByColor(file, "GrabBagUpSell_TP_{0}", "TPBag_Mid", params.GrabBagID_TP_Upsell);
    ReadByColor(file, "GrabBagUpSell_Token_{0}", "TokenBag_Low", params.GrabBagID_Token_Upsell);
}

// The colour stands in the middle of the key, as in GrabBagUpSell_TP_Red_R35. A missing entry
// gives an empty text and not one of the usual bags, so a user of the array can tell that nothing
// is set.
void ReadUpsellBagsR35(const Record& file, M& params) { ReadByColor(file, "GrabBagUpSell_TP_{0}_R35", "", params.GrabBagID_TP_Upsell_R35); }

void ReadHomeScreenOrder(const Record& file, M& params)
{
    params.homeScreenVipSettings.clear();
    for (const char* group : {"Gold", "Silver", "Bronze"}) {
        const std::string priority = file.Text(Format("Subs{0}Priority", group));
        // A group without a priority is left out altogether, so the list can have fewer than three
        // entries or none. A priority that is there must be a number, as ParseNumber gets no
        // fallback.
        if (!priority.empty()) params.homeScreenVipSettings.Add({group, ParseNumber<int>(priority)});
    }
    // The lowest number comes first. The sort is stable, so equal priorities keep the order Gold,
    // Silver, Bronze: with Gold 2, Silver 1 and Bronze 2 the list becomes Silver, Gold, Bronze.
    std::ranges::stable_sort(params.homeScreenVipSettings, {}, &HomeScreenVipSettings::priority);
}

void ReadFeatureIcons(const Record& file, M& params)
{
    using enum FeatureGating;
    // The key is the name of the enumerator with Icon behind it, as in DailyMissionIcon, so
    // renaming an enumerator also changes the key that the table must have. A feature that is not
    // listed here gets no icon from this reader.
    for (FeatureGating feature : {FreeBag, DailyMission, Chat, Entourage, Faction, FactionChat, FactionHeal, FactionLockbox, DailyShowdown,
             Props, Perks, LORBE, FactionFeud, Titles, Gear, LOShowdown, LOBlitz, LeagueTriggerRBE, LeagueTriggerLTT, FactionExpedition,
             StipulationTour, MomentPoster, AutoPlay, SpeedUp})
        params.AddFeatureIconDict(feature, file.Text(NameOf(feature) + "Icon"));
}

// The first empty one ends the bar.
void ReadQuickAccessBar(const Record& file, M& params)
{
    params.QuickAccessBarConfig.clear();
    // The keys run from QABL1 to QABL99. With QABL1, QABL2 and QABL4 filled, only two entries are
    // taken, so the table must number them without gaps. QABLimit is read by the next entry of the
    // list, so the bar is not cut to it here.
    for (int place = 1; place <= 99; ++place) {
        const std::string entry = file.Text(Format("QABL{0}", place));
        if (entry.empty()) break;
        params.QuickAccessBarConfig.Add(entry);
    }
}

// ---- All settings

// The order matters: some depend on earlier ones, and one that cannot be read keeps those behind it from being read.
List<Tunable> ListTunables()
{
    // Asked for once and used as the default of several settings that hold a web address.
    const std::string portal = GameConstants::PortalUrl();
    // A new setting has to stand behind those it depends on: the AI levels need
    // AILevelToUsePriorityScore, the costs by rarity need WrestlerRarityMax, and the open
    // difficulties need DifficultyTypeMax. Entries with words instead of a key, such as
    // "quick-access bar", look up a family of keys themselves, and their words show up in the log
    // when they fail. The list is built anew for each pass, so the defaults that come from a call
    // are asked for each time.
    return {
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
        {"PVPAILevel", &M::PVPAILevel, "0", ReadAILevel},
        {"DailyGachaRespawnMin", &M::DailyGachaRespawnMin, 0},
        {"DailyGachaCurrencyName", &M::DailyGachaCurrencyName, ""},
        {"DailyBagRespawnMin", &M::DailyBagRespawnMin, 0},
        {"DailyBagCurrencyName", &M::DailyBagCurrencyName, ""},
        {"InternetConnectionWaitSec", &M::InternetConnectionWaitSec, 10},
        {"SurveyURL", &M::SurveyURL, ""},
        {"LeaderboardHistoryURL", &M::LeaderboardHistoryURL, GameConstants::PortalUrl("leaderboard/")},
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
        {"BattlePrepHealthWarning", &M::BattlePrepHealthWarning, Stop, ReadStrictFloat},
        {"BattlePrepTalentWarning", &M::BattlePrepTalentWarning, Stop, ReadStrictFloat},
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
        {"TicketRestoreDate", &M::TicketRestoreDate, "", ReadTicketDate},
        {"FightCardTicketMin", &M::FightCardTicketMin, KeepOldValue, ReadStrictInt},
        {"FightCardTicketMax", &M::FightCardTicketMax, KeepOldValue, ReadStrictInt},
        {"SellPercentageofXP", &M::SellPercentageofXP, "0", ReadPercent},
        {"SellPercentageofTP", &M::SellPercentageofTP, "0", ReadPercent},
        {"SellPercentageOfTP1Star", &M::SellPercentageOfTP1Star, "0", ReadPercent},
        {"SellPercentageOfTP2Star", &M::SellPercentageOfTP2Star, "0", ReadPercent},
        {"SellPercentageOfTP3Star", &M::SellPercentageOfTP3Star, "0", ReadPercent},
        {"SellPercentageOfTP4Star", &M::SellPercentageOfTP4Star, "0", ReadPercent},
        {"SellPercentageOfTP5Star", &M::SellPercentageOfTP5Star, "0", ReadPercent},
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
        {"MaxLevelUpCap", &M::MaxLevelUpCap, "", ReadNoCap},
        {"RushTokenTimeSkipSecs", &M::RushTokenTimeSkipSecs, 1800},
        {"HardCurrencyTimeSkipSecs", &M::HardCurrencyTimeSkipSecs, 60},
        {"costs by rarity", ReadCostsByRarity},
        {"SpecialPVEUnlockPlayerLevel", &M::SpecialPVEUnlockPlayerLevel, 10},
        {"TPTransferPercentage", &M::TPTransferPercentage, 10},
        {"caps of move levels", ReadAbilityLevelCaps},
        {"heal bonuses of loot boxes", ReadLootBoxHealBonuses},
        {"FW_AILevel", &M::FactionFeudAILevel, "0", ReadAILevel},
        {"open difficulties", ReadOpenDifficulties},
        {"HealthPackHealAmount", &M::HealthPackHealAmount, 4000},
        {"HealthPackRemoveInjuryCost", &M::HealthPackRemoveInjuryCost, 1},
        {"HPRecoveryScalingWithHP", &M::HPRecoveryScalingWithHP, false},
        {"ConsumableUsageLimitPerType", &M::ConsumableUsageLimitPerType, 10},
        {"SidebarLinksAdsPreferred", &M::SidebarLinksAdsPreferred, false},
        {"upsell bags", ReadUpsellBags},
        {"GrabBagUpSell_TP_Default", &M::GrabBagID_TP_Upsell_Default, "TokenBag_Low"},
        {"GrabBagUpSell_Token_Default", &M::GrabBagID_Token_Upsell_Default, "TokenBag_Low"},
        {"GrabBagUpSell_Consumable", &M::GrabBagUpSell_Consumable, "Consumables_Bag_High"},
        {"GenericSubmissionDefaultReplacementGemModifier", &M::GenericSubmissionDefaultReplacementGemModifier, "Injured",
            ReadMember<GemModifier>},
        {"GenericSubmissionDefaultReplacementGemModifierParam1", &M::GenericSubmissionDefaultReplacementGemModifierParam1, "", ReadParam},
        {"GenericSubmissionDefaultReplacementGemModifierParam2", &M::GenericSubmissionDefaultReplacementGemModifierParam2, "", ReadParam},
        {"AllowFacebookConnect", &M::AllowFacebookConnect, true},
        {"AllowAppleConnect", &M::AllowAppleConnect, true},
        {"TBoost_ID_List", &M::LT_Boost_ID_List_In_Roster, "Boost_Laurel_Major,Boost_Challenger_Minor", ReadTrimmedTexts},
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
        {"AutoClearRegenDuration", &M::AutoClearRegenDuration, "0", ReadIntAs<uint32_t>},
        {"ForceRefreshApplicationTime", "", ReadRefreshTime},
        {"ActionableToastDuration", &M::ActionableToastDuration, 2},
        {"InformationalToastDuration", &M::InformationalToastDuration, 1.5f},
        {"ProgressToastDuration", &M::ProgressToastDuration, 3.5f},
        {"TermOfUseToastDuration", &M::TermOfUseToastDuration, 5},
        {"GachaMaxStars", &M::GachaMaxStars, 3},
        {"VIPToUnlockHellMode", &M::VIPToUnlockHellMode, 11},
        {"SocialBlogUrl", &M::SocialBlogUrl, GameConstants::PortalUrl("?ingame=true")},
        {"TermOfUseToastUrl", &M::TermOfUseToastUrl, GameConstants::TermsOfServiceUrl()},
        {"FbConnectRewardCurrencyId", &M::FbConnectRewardCurrencyId, ""},
        {"FbConnectRewardCurrencyAmount", &M::FbConnectRewardCurrencyAmount, ""},
        {"AppleConnectRewards", ":0", ReadAppleReward},
        {"NvConnectRewardCurrencyId", &M::NvConnectRewardCurrencyId, ""},
        {"NvConnectRewardCurrencyAmount", &M::NvConnectRewardCurrencyAmount, ""},
        {"ActiveNorvaneID", &M::ActiveNorvaneID, false},
        {"SurvivalPathColor", &M::SurvivalPathColor, "#000000FF", ReadColor},
        {"MaxTimesShowingLootBox", &M::MaxTimesShowingLootBox, 4},
        {"MaxTimesShowingHealthPackBoost", &M::MaxTimesShowingHealthPackBoost, 4},
        {"MaxTimesShowingSkipNormalModeOfLTTour", &M::MaxTimesShowingSkipNormalModeOfLTTour, 4},
        {"GachaOddsTurnOn", &M::GachaOddsTurnOn, false},
        {"GrabBagOddsTurnOn", &M::GrabBagOddsTurnOn, false},
        {"InvasionCanAttackColor", &M::InvasionCanAttackColor, "#09c600ff", ReadColor},
        {"InvasionBattleDisputeCityDuration", &M::InvasionBattleDisputeCityDuration, 0},
        {"InvasionBattleTemporarySetDefenseCityDuration", &M::InvasionBattleTemporarySetDefenseCityDuration, 0},
        {"InvasionBattleMinimumDisputeCityDuration", &M::InvasionBattleMinimumDisputeCityDuration, 0},
        {"InvasionCannotAttackColor", &M::InvasionCannotAttackColor, "#9e9e9eff", ReadColor},
        {"InvasionAILevel", &M::InvasionAILevel, "0", ReadAILevel},
        {"SearchTeamCooldown", &M::SearchTeamCooldown, 600},
        {"MinNumberOfPlayerEachTeam", &M::MinMemberOfInvasionTeam, 15},
        {"MaxNumberOfPlayerEachTeam", &M::MaxMemberOfInvasionTeam, 25},
        {"RewardCalculateDuration", &M::RewardCalculateDuration, 30},
        {"InvasionTakenOverTimeout", &M::InvasionTakenOverTimeout, 0},
        {"InvasionMemberAmountOfUnlockTeam", &M::InvasionMemberAmountOfUnlockTeam, "1,26,51,76", ReadStrictRoundedNumbers},
        {"PingDuration", &M::PingDuration, 3600},
        {"InvasionMapODL", &M::InvasionMapODL, "cityBG"},
        {"InvasionPubnubPrefix", &M::InvasionPubnubPrefix, ""},
        {"ShardAmountToRecruitSS", &M::ShardAmountToRecruitSS, Stop, ReadNumbersUnlessEmpty},
        {"SSTPToShardExchangeRate", &M::SSTPToShardExchangeRate, Stop, ReadStrictInt},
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
        {"ShowSBGOdds", &M::ShowSBGOdds, "True", ReadOnlyTrue},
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
        {"SubsBronzeDurationShouldBeHidden", &M::SubsBronzeDurationBeHidden, KeepOldValue, AddBillingPeriods},
        {"GachaEventPremiumTutorialID", &M::GachaEventPremiumTutorialID, "GACHAEVENT_PREMIUM_TUTORIAL"},
        {"FTUEBrannocCorwellId", &M::FTUEBrannocCorwellId, GameConstants::FIRST_SUPERSTAR_ID},
        {"FTUEDailyMissionId", &M::FTUEDailyMissionId, "DM_ROAD"},
        {"NewbieRBELevelRequire", &M::NewbieRBELevelRequire, 0},
        {"ShowingDailyMissionAfterFTUEBlueprintIds", &M::ShowingDailyMissionAfterFTUEBlueprintIds, "ModularFTUE_Kelden_R33", ReadTexts},
        {"PromptAndroidEnable", &M::PromptAndroidEnable, false},
        {"PromptIOSEnable", &M::PromptIOSEnable, false},
        {"PromptDataSizeThreshold", &M::PromptDataSizeThreshold, 25},
        {"PromptCellularEnable", &M::PromptCellularEnable, false},
        {"PromptWifiEnable", &M::PromptWifiEnable, false},
        {"PromptNerverShowAgainEnable", &M::PromptNerverShowAgainEnable, false},
        {"PromptShowR43", &M::PromptShowR43, false},
        {"RBEShowTimeAfterEnd", &M::RBEShowTimeAfterEnd, 0},
        {"RulesBasedEventsEndHours", &M::RulesBasedEventsEndHours, "0", ReadIntAs<float>},
        {"SpamInvasionChatMessageAllow", &M::InvasionChatLimitNumber, 0},
        {"SpamInvasionChatLevelRequired", &M::InvasionChatLimitLevelCondition, 3},
        {"SpamInvasionChatMessageAllowDurationHour", &M::InvasionChatLimitTime, 1},
        {"CheckReplay", &M::VerifyBattleData, false},
        {"EnableSaveReplay", &M::EnableSaveReplay, false},
        {"EnableSaveBattleLog", &M::EnableSaveBattleLog, false},
        {"priorities of subscriptions", ReadHomeScreenOrder},
        {"InvasionEnergyCostPerBattle", &M::InvasionEnergyCostPerBattle, 1},
        {"LimitTotalFactionChatEntries", &M::LimitTotalFactionChatEntries, 1000},
        {"IsAvoidDuplicateChatMessage", &M::IsAvoidDuplicateChatMessage, true},
        {"GetTokenBagsInterval", &M::GetTokenBagsInterval, 100},
        {"upsell bags R35", ReadUpsellBagsR35},
        {"GrabBagUpSell_TP_MoveLevel_Range_R35", &M::GrabBagUpSell_TP_MoveLevel_Range_R35, "5,8,10,13", ReadNumbers},
        {"GrabBagUpSell_TP_Switch_Multiple_Offer", &M::GrabBagUpSell_TP_Switch_Multiple_Offer, true},
        {"StarFillCurrencyRequirements", &M::StarFillCurrencyRequirements, Stop, ReadStrictNumbers},
        {"LTVNonSubs", &M::LTVNonSubs, 9.99f},
        {"LTVSubsOnePack", &M::LTVSubsOnePack, 24.99f},
        {"EnableLightsOnHomeScreen", &M::EnableLightsOnHomeScreen, false},
        {"VideoAdsSectionID", &M::VideoAdsSectionID, ""},
        {"OfferTimerThresholdShow", &M::OfferTimerThresholdShow, -1},
        {"CashOffers", &M::CashOffers, KeepOldValue, ReadTexts},
        {"CoinOffers", &M::CoinOffers, KeepOldValue, ReadTexts},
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
        {"IsHideSkillRune", &M::IsHideSkillRune, "0", ReadNonZero},
        {"SRC", &M::SkillRuneCurrencyOpts, "", ReadJsonNumbersByName},
        {"SkillRuneRegenPeriodUnit", &M::SkillRuneRegenPeriodUnit, 0},
        {"DodgedAbilityCost", &M::DodgedAbilityCost, 3},
        {"SRCRegenRetry", &M::SRCRegenRetry, 0},
        {"IndirectSubmissionPriority", &M::IndirectSubmissionPriority, 0},
        {"AdjacentSubmissionPriority", &M::AdjacentSubmissionPriority, 0},
        {"icons of features", ReadFeatureIcons},
        {"FactionFeudBanner", &M::FactionFeudBanner, "UI/Book/banner/Tile_FactionFeud"},
        {"R42ManagerSubs", &M::LaurelRewardEventSubsID, ""},
        {"LeagueTransitionLevel", &M::LeagueTransitionLevel, 4},
        {"ReactivationVariable", &M::SCSReactivationKey, "ReactivationReward"},
        {"quick-access bar", ReadQuickAccessBar},
        {"QABLimit", &M::QuickAccessBarLimit, 5},
        {"MaxDayToShowTimer", &M::MaxSecondToShowTimer, "", ReadDaysAsSeconds},
        {"ValidSKU", &M::ValidSKU, Device::Facts().package + ".iap_basic_499"},
        {"IsBattleEnvEnable", &M::IsBattleEnvEnable, false},
        {"BattleEnvName", &M::BattleEnvName, "Event"},
        {"IsSSManageEnable", "", ReadSSManage},
        {"RBEUpcomingDuration", &M::RBEUpcomingDuration, 0},
        {"DefaultRBEDeeplink", &M::DefaultRBEDeeplink, ""},
        {"GlobalToastTimer", &M::GlobalToastTimer, 0},
        {"RBE_HFNP_CooldownTimer", &M::HealthyFactionPopupCooldownTimer, M::DEFAULT_HEALTHY_FACTION_POPUP_COOLDOWN_TIMER},
        {"RBE_HFNP_NoFactionBanner", &M::HealthyFactionPopup_NoFactionBanner, "Default"},
        {"FactionRecruitmentHubBanner", &M::FactionRecruitmentHubBanner, "Default"},
        {"ShouldSubsTorvoChannel", &M::ShouldSubsTorvoChannel, false},
        {"ChatAllowInterval", &M::ChatAllowInterval, 1},
        {"UpsellOfferLimitedAmount", &M::UpsellOfferLimitedAmount, 10},
        {"RemoveTutorialDone", &M::RemoveTutorialDone, 0},
        {"WebPortalDomain", &M::WebPortalDomain, portal},
        {"FactionSoloQuestReward", "", ReadSoloQuestReward},
        {"FactionGroupQuestTierRanges", &M::FactionGroupQuestTierRangers, "", ReadNumbersUnlessEmpty},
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
        {"IDFALocationCap", &M::IDFALocationCap, "", ReadLocationCaps},
        {"EnableLockedMentorByLeagueLvl", &M::EnableLockedMentorByLeagueLvl, false},
        {"ModularFTUEDamageCap", &M::ModularFTUEDamageCap, 10},
        {"TimeToShowBattleIdlePoupup", &M::TimeToShowBattleIdlePoupup, 300},
        {"PortalRegisterUri", &M::PortalGrandTourRegisterUri, portal},
        {"PortalBuyTicketGrandTourUri", &M::PortalBuyTicketGrandTourUri, portal},
        {"LeagueRequirementLocalNotificationGrandTour", &M::LeagueRequirementLocalNotificationGrandTour, 5},
        {"NotiTimeBeforeGrandTourqualificationRoundStart", &M::NotiTimeBeforeGrandTourqualificationRoundEnd, 21600},
        {"PortalGrandTournamentUri", &M::PortalGrandTournamentUri, GameConstants::PortalUrl("tournament")},
        {"NotiOptInFirstTimeReward", ":0", ReadOptInReward},
        {"NotiResurfaceTime", &M::NotiResurfaceTime, 1440},
        {"NotiSchedule", &M::NotiSchedule, "0,480,720,1080", ReadStrictNumbers},
        {"DailyRewardResetTime", &M::DailyRewardResetTime, "23:59:59", ReadTimeOfDay},
        {"DailyStreakMaxDay", &M::DailyStreakMaxDay, 7},
        {"TimeToShowNewRewardNoti", &M::TimeToShowNewRewardNoti, 1},
        {"TimeToShowDailyStreakNoti", &M::TimeToShowDailyStreakNoti, 1},
        {"DailyChanceMultipliers", &M::DailyChanceMultipliers, "2:100,5:20", ReadChanceMultipliers},
        {"FreeBagTPs", &M::FreeBagTPs, "TP_Color_Black,TP_Color_Red,TP_Color_Blue,TP_Color_Green,TP_Color_Yellow,TP_Color_Purple",
            ReadFreeBagTPs},
        {"DailyStreakAnimNumber", &M::DailyStreakAnimNumber, "1,1,1,1,1,1,1,1,1,1,1,1,1,1,1,1,1,1", ReadTexts},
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
        {"BossResurrectCost", &M::BossResurrectCost, "[100,200,300,500]", ReadJsonNumbers},
        {"FBLeaderInviteTimeInSeconds", &M::FBLeaderInviteTimeInSeconds, 60},
        {"FBTimeToJoinLobbyAfterKick", &M::FBTimeToJoinLobbyAfterKick, 60},
        {"FBStartBattleWarningCountdown", &M::FBStartBattleWarningCountdown, 5},
        {"FBInvitationToastTime", &M::FBInvitationToastTime, 3},
        {"BossPlayerTurnTimer", &M::BossPlayerTurnTimer, 60},
        {"ExpiredBossTurnTimer", &M::ExpiredBossTurnTimer, 60},
        {"FBReconnectGracePeriod", &M::FBReconnectGracePeriod, 300},
        {"FBQuitterBlockTime", &M::FBQuitterBlockTime, 120},
        {"LockGlobalBossLevel", &M::LockGlobalBossLevel, INT_MAX},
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
        {"WebPortalFactionProfilePath", &M::WebPortalFactionProfilePath, portal},
        {"WebPortalFactionScoutMissionURL", &M::WebPortalFactionScoutMissionURL, portal},
        {"FactionFeudLeaveSearchingIntervalSeconds", &M::FactionFeudLeaveSearchingIntervalSeconds, 330},
        {"FactionFeudWaitingTimeToLeaveSearching", &M::FactionFeudWaitingTimeToLeaveSearching, 60},
        {"GPGSSignInTimeOut", &M::GPGSSignInTimeOut, 5},
        {"IOSAccountDeletionURL", &M::IOSAccountDeletionURL, GameConstants::SupportContactUrl()},
        {"AutoPlayDelay", &M::AutoPlayDelay, 5},
        {"AutoPlayCooldown", &M::AutoPlayCooldown, 5},
        {"SpeedUpCooldown", &M::SpeedUpCooldown, 5},
        {"SpeedUpUnlockValue", &M::SpeedUpUnlockValue, 1.25f},
        {"ListUserIdToForceClearCache", &M::ListUserIdToForceClearCache, ""},
        {"DisableMomentPosterToast", &M::DisableMomentPosterToast, false},
    };
}

}

// Fills params setting by setting. After an exception the settings before the bad one have their
// new values and those behind it keep what they had, so params can hold a mix of two tables. The
// caller gets neither a result nor the exception of a reader; the log line is the only sign.
void Tunable::ReadAll(const Record& file, MiscParams& params)
{
    // ListTunables returns a temporary, which the range-based for keeps alive until the loop ends.
    for (const Tunable& tunable : ListTunables()) {
        try {
            tunable.m_read(file, params);
        } catch (const std::exception& error) {
            // m_key is the key or the words from the list, so the log names the first entry that
            // failed. The ones behind it are not reported, even if they are bad too.
            LogWarning(Format("The settings are read only up to {0}: {1}", tunable.m_key, error.what()));
            // Leaving here rather than going on with the next setting matters for entries that use
            // earlier ones: the costs by rarity, for instance, do not run when WrestlerRarityMax
            // has failed.
            return;
        }
    }
}
