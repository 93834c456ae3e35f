/*
 * Reads the tasks that earn points in contests, tells for which league and at what time they
 * count, and turns their targets into words for the player. A row comes from the binary table or
 * from JSON; both ways map the condition word to a mission type and bring dates and schedules into
 * the same form. FindOpenWindow then works on those dates. ParseCompletionType splits a target
 * into kind and value, and picks the helper that looks up a name for that kind. The colour
 * functions at the end share one small table.
 */
#include "events/contests/RBEPointMethodData.h"

#include "campaign/ChapterData.h"
#include "campaign/QuestData.h"
#include "core/EngineExtensions.h"
#include "core/EngineUtils.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "data/Cells.h"
#include "data/ProtoTable.h"
#include "data/tables/RBEPointMethodsProtobuf.pb.h"
#include "engine/core/Math.h"
#include "engine/core/Numbers.h"
#include "engine/core/Text.h"
#include "gacha/GrabBagData.h"
#include "items/CurrencyData.h"
#include "superstars/rows/EraAndStableData.h"
#include "superstars/rows/PosterData.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/TokenData.h"

#include <span>

BATCH_TABLE(55, RBEPointMethodDataManager, "db_RBEPointMethods.data", TableFormat::Protobuf)

// A row that cannot be read is logged and left out; the tasks of all other contests stay.
void RBEPointMethodDataManager::ReadBytes(std::shared_ptr<const std::string> bytes)
{
    const auto list = ReadProto<RBEPointMethodsProto>(*bytes);
    Expect(size_t(list.items_size()));
    for (const RBEPointMethodsDataRaw& raw : list.items()) {
        Row& row = MakeRow();
        // The row is added only after Populate has come through, so one that stopped halfway does
        // not get into the table.
        if (Guarded("A row of RBEPointMethodDataManager", [&] { row.Populate(raw); }))
            AddRow(row, {.emptyIsId = true, .dropRepeats = true});
    }
}

// ---- Reading

namespace {

struct Condition {
    std::string_view word;
    MissionType type;
};
// Every other word, such as "win", "battle" and "addWarscore", means a victory.
constexpr Condition kConditions[] = {{"levelSS", MissionType::SS_Levelup}, {"gacha", MissionType::Loot}, {"item", MissionType::UseItem},
    {"evo", MissionType::Enhance}, {"levelAbility", MissionType::Moves}, {"ability", MissionType::Moves_Levelup},
    {"poster", MissionType::Posters}, {"factionJoin", MissionType::FactionJoin}, {"factionBeg", MissionType::FactionBeg},
    {"factionHelp", MissionType::FactionHelp}, {"Talent", MissionType::Talent}, {"Rarity", MissionType::Rarity}};
// Only the binary form of the table has these.
constexpr Condition kNewerConditions[] = {{"factionXP", MissionType::FactionXP},
    {"factionFeudBrawlComplete", MissionType::FactionFeudBrawlComplete}, {"collectLootCrate", MissionType::CollectLootCrate},
    {"collectStars", MissionType::CollectStars}, {"expendItem", MissionType::ExpendItem}, {"openItem", MissionType::OpenItem},
    {"obtainItem", MissionType::ObtainItem}, {"playerXP", MissionType::PlayerXP}, {"blitz", MissionType::GB},
    {"invasion", MissionType::Invasion}, {"winBossBattle", MissionType::WinBossBattle}, {"bossBattle", MissionType::BossBattle},
    {"participateInScoutMission", MissionType::ParticipateScoutMission}};

// The match is exact and minds capitals: "Talent" is found, "talent" falls to the default. That
// default can itself be the result of another lookup.
MissionType TypeOf(std::string_view word, std::span<const Condition> conditions, MissionType otherwise = MissionType::Victory)
{
    const auto found = std::ranges::find(conditions, word, &Condition::word);
    return found == conditions.end() ? otherwise : found->type;
}

// Fractions are accepted and rounded, so "12.5" becomes 13.
int ReadNumber(std::string_view text) { return ToInt(RoundHalfUp(ParseNumber<double>(text))); }

// The date in words wins; the Unix seconds count only when it yields no date.
DateTime ReadEnd(std::string_view date, int seconds) { return ReadUtcDate(date).value_or(DateTime::FromUnix(seconds)); }

} // namespace

void RBEPointMethodData::Populate(const RBEPointMethodsDataRaw& raw)
{
    ID = PointType = raw.pointtype();
    PointTypeDescription = raw.pointtypedescription();
    CompletionCondition = raw.completioncondition();
    CompletionCount = raw.completioncount();
    CompletionType1 = raw.completiontype1();
    CompletionType2 = raw.completiontype2();
    Score = raw.score();
    EndTime = ReadEnd(raw.et(), raw.endtime());
    DeepLink = raw.dl();
    DeepLinkTournamentID = raw.dl_tournament_id();
    DescDetail = raw.dd();
    // The inner lookup supplies the default of the outer one. "gacha" is found in the first list,
    // "blitz" only in the newer one, and "win" in neither, which leaves Victory.
    CompletionType = TypeOf(CompletionCondition, kConditions, TypeOf(CompletionCondition, kNewerConditions));
    FiniteCompletionCount = raw.attempt();
    MinLeague = raw.minleague();
    MaxLeague = raw.maxleague();
    // Only 1 hides the task; other numbers leave it visible.
    IsHidden = raw.ishidden() == 1;
    ReadSchedules(raw.rewardschedules(), raw.scores());
    StartTime = DateTime::FromUnix(raw.starttime());
}

COLUMNS(RBEPointMethodData)
{
    int start = 0, end = 0;
    ID = PointType = record.Text("PointType");
    // Translated on reading here, whereas the binary form keeps the text as it came.
    PointTypeDescription = ZQXLocalization::Get(record.Text("PointTypeDescription"));
    // Further down, BonusPoint is read into Score only if Score is 0 by then, so these two columns
    // must keep their order.
    COLUMN("CompletionCondition", CompletionCondition)
    COLUMN("CompletionCount", CompletionCount)
    COLUMN("CompletionType1", CompletionType1)
    COLUMN("CompletionType2", CompletionType2)
    COLUMN("CompletionProgress", CompletionProgress)
    COLUMN("Score", Score)
    if (Score == 0) COLUMN("BonusPoint", Score)
    COLUMN("DL", DeepLink)
    COLUMN("DL_Tournament_ID", DeepLinkTournamentID)
    COLUMN("DD", DescDetail)
    COLUMN("attempt", FiniteCompletionCount)
    COLUMN("MinLeague", MinLeague)
    COLUMN("MaxLeague", MaxLeague)
    COLUMN("IsHidden", IsHidden)
    COLUMN("PriorityOrder", PriorityOrder)
    COLUMN("StartTime", start)
    COLUMN("EndTime", end)
    CompletionType = TypeOf(CompletionCondition, kConditions);
    StartTime = DateTime::FromUnix(start);
    EndTime = ReadEnd(record.Text("ET"), end);
    ReadSchedules(record.Text("RewardSchedules"), record.Text("Scores"));
}

// "start:end;start:end" in Unix seconds, and "10;20".
void RBEPointMethodData::ReadSchedules(std::string_view windows, std::string_view scores)
{
    // All windows go into one flat list: "100:200;300:400" gives 100, 200, 300, 400, with starts
    // at even places. Each window needs exactly two numbers, since a missing one would shift the
    // pairs after it. Empty pieces, as after a closing semicolon, are skipped for the same reason.
    // Both lists are only appended to, so a row is to be filled once.
    for (const std::string& window : Split(windows, ';')) {
        if (window.empty()) continue;
        for (const std::string& seconds : Split(window, ':')) RewardSchedules.Add(DateTime::FromUnix(ReadNumber(seconds)));
    }
    if (scores.empty()) return;
    for (const std::string& score : Split(scores, ';')) ScheduleScores.Add(ReadNumber(score));
}

// ---- For whom and when

bool RBEPointMethodData::IsForLeague(int league) const
{
    // A bound of 0 is no bound, and both ends are included: 3 and 5 admit leagues 3 to 5, 3 and 0
    // admit 3 and up.
    return (MinLeague == 0 || MinLeague <= league) && (MaxLeague == 0 || MaxLeague >= league);
}

std::optional<DateTime> RBEPointMethodData::FindOpenWindow() const
{
    // Measured by the server's time, so the clock of the device does not decide what is open.
    const DateTime now = TFUtils::ServerTimeUtc();
    // Schedules take the place of StartTime and EndTime altogether; the two are used only when
    // there are none.
    const List<DateTime> dates = RewardSchedules.empty() ? List<DateTime>{StartTime, EndTime} : RewardSchedules;
    for (size_t i = 0; i + 1 < dates.size(); i += 2) {
        const DateTime &start = dates[i], &end = dates[i + 1];
        // Equal start and end mean no limit, which is also what a row with 0 for both comes to.
        // Otherwise both ends belong to the window. With 100 to 200 and 300 to 400, a time of 350
        // returns 300, and 250 finds nothing.
        if (start == end || (start <= now && now <= end)) return start;
    }
    return std::nullopt;
}

int RBEPointMethodData::GetStartTimestampForCSS() const
{
    const std::optional<DateTime> start = FindOpenWindow();
    // 0 stands for no open window, but a window without limit that starts at Unix 0 gives it too.
    return start ? int(start->ToUnix()) : 0;
}

// ---- Targets

namespace {

struct Target {
    std::string kind, value;
};

Target ReadTarget(std::string_view text)
{
    const List<std::string> parts = Split(text, ':');
    // "group:Color_Red" becomes the kind "group" with the value "Color_Red". Text without a colon
    // is all value and counts as an item; anything after a second colon is dropped.
    return parts.size() > 1 ? Target{parts[0], parts[1]} : Target{"item_id", parts[0]};
}

std::string Translate(std::string_view key) { return ZQXLocalization::Get(key); }

std::string NameOfDifficulty(std::string_view word)
{
    const bool isKnown = word == "normal" || word == "hard" || word == "hell";
    // "hard" makes the key "!!MODE_HARD". Unknown words give no text, rather than a key that may
    // not exist.
    return isKnown ? Translate("!!MODE_" + ToUpper(word)) : "";
}

std::string NameOfQuest(std::string_view id)
{
    for (int difficulty : {0, 1, 2}) {
        // The same id can exist at several difficulties, so they are tried in rising order until a
        // quest with a chapter turns up.
        const Ptr<QuestData> quest = QuestDataManager::GetDataWithDifficulty(id, difficulty);
        if (quest && quest->Chapter()) return Translate(quest->Chapter()->Name()) + " #" + std::string(quest->LevelNo());
    }
    return Translate("") + " #";
}

std::string NameOfBook(std::string_view id)
{
    const List<Ptr<ChapterData>> chapters = ChapterDataManager::Instance().GetChapterListByBookID(id);
    // The name of a book is read from its chapters, and the first one supplies it; a book without
    // chapters has no name.
    return chapters.empty() ? "" : Translate(chapters[0]->BookName());
}

std::string NameOfToken(std::string_view id)
{
    const Ptr<TokenData> token = TokenDataManager::Instance().GetData(id);
    // An unknown id is itself tried as a key for the translation.
    return Translate(token ? token->Name : id);
}

std::string NameOfCurrency(std::string_view id)
{
    const Ptr<CurrencyData> currency = CurrencyDataManager::Instance().GetData(id);
    return currency ? currency->CurrencyName() : Translate(id);
}

std::string NameOfSuperstar(std::string_view id)
{
    const Ptr<SSGroupData> superstar = SSGroupDataManager::Instance().GetData(id);
    // Unlike tokens and currencies, an unknown superstar gives an empty name and not its id.
    return superstar ? superstar->Name() : "";
}

std::string NameOfItem(std::string_view id)
{
    // The order decides when an id is in several tables: the first hit names it. Only the token's
    // name is still a key to translate; the others are used as they come. An id in none of them is
    // translated itself.
    if (const Ptr<TokenData> token = TokenDataManager::Instance().GetData(id)) return Translate(token->Name);
    if (const Ptr<CurrencyData> currency = CurrencyDataManager::Instance().GetData(id)) return currency->CurrencyName();
    if (const Ptr<GrabBagData> bag = GrabBagDataManager::Instance().GetData(id)) return bag->DisplayName;
    if (const Ptr<PosterData> poster = PosterDataManager::Instance().GetData(id)) return std::string(poster->Name());
    if (const Ptr<SSGroupData> superstar = SSGroupDataManager::Instance().GetData(id)) return superstar->Name();
    if (const Ptr<EraAndStableData> group = EraAndStableDataManager::Instance().GetData(id)) return std::string(group->Name());
    return Translate(id);
}

} // namespace

std::string RBEPointMethodData::GetCSSID() const
{
    // The colon is required, because ReadTarget would otherwise take the whole text as an item.
    // The kind is not looked at: what counts is that the value is an id in the EraAndStableData
    // table.
    if (CompletionType2.find(':') == std::string::npos) return "";
    const std::string id = ReadTarget(CompletionType2).value;
    return !id.empty() && EraAndStableDataManager::Instance().GetData(id) ? id : "";
}

std::string RBEPointMethodData::ParseCompletionType(std::string_view target)
{
    const auto [kind, value] = ReadTarget(target);
    if (kind == "difficulty") return NameOfDifficulty(value);
    if (kind == "quest") return NameOfQuest(value);
    if (kind == "league" || kind == "chapter") return Translate(ChapterDataManager::Instance().GetChapterNameByID(value));
    if (kind == "group") return NameOfGroup(value);
    // "TP_Color_Red" becomes the key "!!TP_COLOR_RED"; other values are used as keys unchanged.
    if (kind == "poster_color") return Translate(value.find("TP_Color_") != value.npos ? "!!" + ToUpper(value) : value);
    if (kind == "token") return NameOfToken(value);
    if (kind == "book") return NameOfBook(value);
    if (kind == "superstar") return NameOfSuperstar(value);
    if (kind == "currency") return NameOfCurrency(value);
    if (kind == "item_id") return NameOfItem(value);
    return "";
}

std::string RBEPointMethodData::NameOfGroup(std::string_view id)
{
    constexpr std::string_view kClass = "Color_";
    // Kept beyond this call, also when a class name is returned below. Each group target replaces
    // it, with null for an unknown id, while other kinds leave it as it was.
    eraAndStableData = EraAndStableDataManager::Instance().GetData(id);
    // "Color_Red" is cut to "Red" and named as a class. A colour missing from the table has no
    // class name, and then the name of the group is used.
    if (id.starts_with(kClass))
        if (std::string name = GetSSClassName(id.substr(kClass.size())); !name.empty()) return name;
    if (id == "Rarity_1") return "1";
    if (id == "Rarity_2") return "2";
    return eraAndStableData ? Translate(eraAndStableData->Name()) : "";
}

std::string RBEPointMethodData::CompletionConditionDisplay() const
{
    if (CompletionCondition == "levelSS" || CompletionCondition == "levelAbility") return Translate("!!LEVEL");
    if (CompletionCondition == "Talent") return Translate("!!TALENT");
    if (CompletionCondition == "Rarity") return Translate("!!RARITY");
    // Goes by the word and not by CompletionType, so "battle", though it counts as a victory, gets
    // no label.
    return CompletionCondition == "win" ? Translate("!!WIN") : "";
}

// ---- Colours

namespace {

struct ClassColor {
    std::string_view name;
    Color color;
};
constexpr Color kBlack{0, 0, 0, 1};
constexpr ClassColor kClassColors[] = {{"Black", kBlack}, {"Red", {1, 0, 0, 1}}, {"Blue", {0, 0, 1, 1}}, {"Green", {0, 1, 0, 1}},
    {"Yellow", Color::FromBytes(255, 235, 4)}, {"Purple", {1, 0, 1, 1}}};

const ClassColor* FindClassColor(std::string_view name)
{
    // Points into a constant table, so the result stays valid for good; the names need their exact
    // capitals.
    const ClassColor* found = std::ranges::find(kClassColors, name, &ClassColor::name);
    return found == std::end(kClassColors) ? nullptr : found;
}

} // namespace

std::string RBEPointMethodData::GetSSClassName(std::string_view color)
{
    return FindClassColor(color) ? Translate("!!CLASS_" + ToUpper(color)) : "";
}

Color RBEPointMethodData::GetRGB(std::string_view color)
{
    const ClassColor* found = FindClassColor(color);
    // An unknown name looks just like "Black" here. GetSSClassName can tell them apart, as it
    // gives an empty text for the unknown one.
    return found ? found->color : kBlack;
}

std::string RBEPointMethodData::ColorToHex(const Color& color) { return EngineExtensions::ToHexString(color); }
// The result is fully opaque, whatever alpha the digits may give.
Color RBEPointMethodData::HexToColor(std::string_view digits) { return EngineUtils::ColorFromHex(digits).WithAlpha(1); }
