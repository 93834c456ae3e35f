/*
 * Works out how much a row of the scaling table adds to the stats of a foe. The row keeps its
 * scalings as text, and the accessors whose names begin with "all" parse it anew on each call, a
 * single entry through One or a list per colour through Each. Most Calculate methods hand the
 * result and the caller's base to Scale and return the amount to add, not the new total. Defence
 * has no base, so AddDefence sorts its entries into a flat and a percent sum instead.
 */
#include "battle/rules/StatScalingData.h"
#include "battle/rules/BuffData.h"
#include "data/FlatTable.h"
#include "data/tables/StatScaling_generated.h"
#include "engine/core/Numbers.h"
#include "engine/core/Text.h"

FLAT_TABLE(0, StatScalingDataManager_R46, "db_StatScaling.bin", StatScalingFlatBuffer, ID)

// The order of the table's lists.
static constexpr GemType kListed[] = {
    GemType::Black, GemType::Red, GemType::Blue, GemType::Green, GemType::Yellow, GemType::Purple, GemType::Loot, GemType::None};

std::string ScalingData::ToDataString() const { return NumberText(value) + (percent ? "%" : ""); }

static std::optional<ScalingData> Parse(std::string_view text)
{
    ScalingData scaling;
    // Trimming comes first, so that a blank after the percent sign does not hide it. "10% " gives
    // the value 10 with percent set.
    text = Trim(text);
    scaling.percent = text.ends_with('%');
    if (scaling.percent) text.remove_suffix(1);
    if (!TryParseNumber(text, scaling.value)) return {};
    return scaling;
}
static std::optional<ScalingData> One(const flatbuffers::String* text) { return Parse(View(text)); }
// A list that is not whole counts as none.
static std::optional<StatScalingData::PerColor> Each(const flatbuffers::String* text)
{
    List<std::string> parts = Split(View(text), ',');
    // The list needs one entry for each place in kListed, and a single empty part drops it whole.
    if (parts.size() != std::size(kListed) || parts.Contains("")) return {};
    StatScalingData::PerColor scaling;
    // A part that is there but is no number counts as 0 and leaves the others valid. In
    // "10%,0,0,0,0,0,0,5" Black gets 10 % and the last entry, None, adds a flat 5 for every
    // colour.
    for (size_t i = 0; i < std::size(kListed); ++i) scaling[kListed[i]] = Parse(parts[i]).value_or(ScalingData());
    return scaling;
}

std::optional<ScalingData> StatScalingData::allMaxHP() const { return One(raw->MaxHP()); }
std::optional<ScalingData> StatScalingData::allBleedDmg() const { return One(raw->BleedDmg()); }
std::optional<ScalingData> StatScalingData::allDodgeGemChance() const { return One(raw->GemDodge()); }
std::optional<ScalingData> StatScalingData::allDodgeMoveChance() const { return One(raw->MoveDodge()); }
// The Hit columns hold the damage of a critical and the Rate columns its chance. All are texts, so
// a mix-up would still compile.
std::optional<ScalingData> StatScalingData::allCritGemDmg() const { return One(raw->GemCritHit()); }
std::optional<ScalingData> StatScalingData::allCritMoveDmg() const { return One(raw->MoveCritHit()); }
std::optional<ScalingData> StatScalingData::allCritGemChance() const { return One(raw->GemCritRate()); }
std::optional<ScalingData> StatScalingData::allCritMoveChance() const { return One(raw->MoveCritRate()); }
std::optional<StatScalingData::PerColor> StatScalingData::allGemDmg() const { return Each(raw->GemDmg()); }
std::optional<StatScalingData::PerColor> StatScalingData::allMoveDmg() const { return Each(raw->MoveDmg()); }
std::optional<StatScalingData::PerColor> StatScalingData::allSubmissionDmg() const { return Each(raw->SubmissionDmg()); }
std::optional<StatScalingData::PerColor> StatScalingData::allFinisherDmg() const { return Each(raw->FinishingDmg()); }
std::optional<StatScalingData::PerColor> StatScalingData::allGemDef() const { return Each(raw->GemDef()); }
std::optional<StatScalingData::PerColor> StatScalingData::allMoveDef() const { return Each(raw->MoveDef()); }

bool StatScalingData::isScaling() const
{
    // Building this list parses all eight texts before the first is tested. Negative values count
    // as scaling too.
    for (const auto& scaling : {allMaxHP(), allBleedDmg(), allDodgeGemChance(), allDodgeMoveChance(), allCritGemDmg(), allCritMoveDmg(),
             allCritGemChance(), allCritMoveChance()})
        if (scaling && scaling->value != 0) return true;
    for (const auto& scaling : {allGemDmg(), allMoveDmg(), allSubmissionDmg(), allFinisherDmg(), allGemDef(), allMoveDef()})
        for (GemType color : kListed)
            if (scaling && (*scaling)[color].value != 0) return true;
    return false;
}

// As the table wrote it: the float nearest to 2.2 % is a little more, which would lift 22 to 23 when rounding up.
static int Scale(const ScalingData& scaling, int base)
{
    const double value = RoundHalfAway(double(scaling.value), 6);
    // A flat value ignores the base: "5" gives 5 for a base of 200, where "5%" gives 10.
    return RoundUpBoosted(scaling.percent ? value * base / 100 : value);
}
static int Scale(const std::optional<ScalingData>& scaling, int base) { return scaling ? Scale(*scaling, base) : 0; }
static int Scale(const std::optional<StatScalingData::PerColor>& scaling, GemType color, int base)
{
    if (!scaling) return 0;
    // A call with None itself must not take the None entry twice, and a colour that is not in
    // kListed gets the None entry alone.
    const bool hasOwn = std::ranges::count(kListed, color) > 0 && color != GemType::None;
    // The two parts are scaled and rounded apart, then added. With Red at "10%" and None at "5%",
    // a base of 200 gives 20 + 10 = 30.
    return (hasOwn ? Scale((*scaling)[color], base) : 0) + Scale((*scaling)[GemType::None], base);
}

int StatScalingData::CalculateScaleMaxHP(int base) const { return Scale(allMaxHP(), base); }
int StatScalingData::CalculateScaleGemDodge(int base) const { return Scale(allDodgeGemChance(), base); }
int StatScalingData::CalculateScaleMoveDodge(int base) const { return Scale(allDodgeMoveChance(), base); }
int StatScalingData::CalculateScaleGemCritHit(int base) const { return Scale(allCritGemDmg(), base); }
int StatScalingData::CalculateScaleGemCritRate(int base) const { return Scale(allCritGemChance(), base); }
int StatScalingData::CalculateScaleMoveCritHit(int base) const { return Scale(allCritMoveDmg(), base); }
int StatScalingData::CalculateScaleMoveCritRate(int base) const { return Scale(allCritMoveChance(), base); }

PerGem<int> StatScalingData::CalculateScaleGemDmg(const PerGem<int>& bases) const
{
    PerGem<int> added;
    // Fetched once before the loop, since each call of allGemDmg splits and parses the whole list.
    const std::optional<PerColor> scaling = allGemDmg();
    for (GemType color : kListed)
        if (color != GemType::None) added[color] = Scale(scaling, color, bases[color]);
    return added;
}

static void AddDefence(const std::optional<StatScalingData::PerColor>& scaling, PerGem<int>& flat, PerGem<int>& percent)
{
    if (!scaling) return;
    // Entries are rounded up one by one, so "2.2%" adds 3 to the percent sum. The sums are added
    // to and not cleared, so the caller has to set them beforehand.
    auto add = [&](GemType color, const ScalingData& entry) { (entry.percent ? percent : flat)[color] += ToInt(std::ceil(entry.value)); };
    for (GemType color : kListed) {
        if (color != GemType::None) add(color, (*scaling)[color]);
        // Each colour takes the None entry on top of its own. With Red at "5%" and None at "2",
        // Red gets 5 in percent and 2 in flat. For None only this line runs, which counts its
        // entry once.
        add(color, (*scaling)[GemType::None]);
    }
}
void StatScalingData::CalculateGemDef(PerGem<int>& flat, PerGem<int>& percent) const { AddDefence(allGemDef(), flat, percent); }
void StatScalingData::CalculateMoveDef(PerGem<int>& flat, PerGem<int>& percent) const { AddDefence(allMoveDef(), flat, percent); }

int StatScalingData::CalculateScalingMoveDmg(GemType color, int damage) const { return Scale(allMoveDmg(), color, damage); }
int StatScalingData::CalculateScalingFinisherbDmg(GemType color, int damage) const { return Scale(allFinisherDmg(), color, damage); }
int StatScalingData::CalculateScalingSubmissionbDmg(GemType color, int firstValue) const
{
    return Scale(allSubmissionDmg(), color, firstValue);
}
int StatScalingData::CalculateScaleBleedDmg(int secondValue) const { return Scale(allBleedDmg(), secondValue); }
