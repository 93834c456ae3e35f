#include "superstars/model/WrestlerComparer.h"

#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/rules/Enums.h"
#include "battle/rules/PlayerState.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Sort.h"
#include "items/belts/BeltRuneManager_R39.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/EraAndStableData.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/WrestlerData.h"

using CompareFunction = WrestlerComparer::CompareFunction;

// ---- What superstars can be sorted by. A minus puts the largest first.

static std::string NameOfSuperstar(const Ptr<WrestlerItem>& w) { return w->Form->Name(); }

constinit const CompareFunction WrestlerComparer::Newest{[](const Ptr<WrestlerItem>& w) { return -double(w->UniqueId); }};
constinit const CompareFunction WrestlerComparer::Talent{[](const Ptr<WrestlerItem>& w) { return -double(w->Talent()); }};
constinit const CompareFunction WrestlerComparer::Level{[](const Ptr<WrestlerItem>& w) { return -double(w->Level()); }};
constinit const CompareFunction WrestlerComparer::MaxLevel{[](const Ptr<WrestlerItem>& w) { return -double(w->MaxLevel()); }};
constinit const CompareFunction WrestlerComparer::Rarity{
    [](const Ptr<WrestlerItem>& w) { return -double(w->GetIntRarity() * 10 + w->StartedRarity); }};
constinit const CompareFunction WrestlerComparer::CollectionID{
    [](const Ptr<WrestlerItem>& w) { return double(w->Form->SSGroup()->CollectionID()); }};
constinit const CompareFunction WrestlerComparer::TrainerSort{[](const Ptr<WrestlerItem>& w) { return -double(w->GetTrainerCount()); }};
constinit const CompareFunction WrestlerComparer::SkinSort{[](const Ptr<WrestlerItem>& w) { return -double(w->acquiredSkinIDs.Count()); }};
constinit const CompareFunction WrestlerComparer::Favorites{[](const Ptr<WrestlerItem>& w) { return w->Favorite ? 0.0 : 1.0; }};
constinit const CompareFunction WrestlerComparer::InUse{[](const Ptr<WrestlerItem>& w) { return w->UniqueId != 0 ? 0.0 : 1.0; }};
constinit const CompareFunction WrestlerComparer::SortByClassTierPriority{
    [](const Ptr<WrestlerItem>& w) { return double(w->Form->SSGroup()->GetTierClassPriority()); }};

// Owned ones by their shards, the fewest first; then the others, those who need the most first.
constinit const CompareFunction WrestlerComparer::Shard{[](const Ptr<WrestlerItem>& w) {
    constexpr double kBehindAllOwned = 1e12;
    return w->IsPlayerHas() ? double(w->GetAmountOfShard()) : kBehindAllOwned - w->GetAmountOfShardToFuseOrRecruit();
}};

// Those who wear a belt by their talent; the others are equal.
constinit const CompareFunction WrestlerComparer::Strap{[](const Ptr<WrestlerItem>& w) {
    const Ptr<BeltRuneManager_R39>& belts = PlayerInfoScript::Resources().GetBeltRuneManager();
    return belts && belts->GetSsBelt(*w) ? -1.0 - w->Talent() : 0.0;
}};

constinit const CompareFunction WrestlerComparer::WrestlerGroup{
    .text = [](const Ptr<WrestlerItem>& w) { return std::string(w->Form->SSGroup()->WrestlerGroup()); }};
constinit const CompareFunction WrestlerComparer::Era{.text = [](const Ptr<WrestlerItem>& w) {
    const List<Ptr<EraAndStableData>>& stables = w->Form->Stables();
    return stables.size() > 1 && stables[1] ? std::string(stables[1]->ID) : std::string();
}};
constinit const CompareFunction WrestlerComparer::Gem{.text = [](const Ptr<WrestlerItem>& w) {
    const Ptr<EraAndStableData> type = w->GetClassData();
    return type ? std::string(type->Name()) : std::string(); // without a class they come first
}};
constinit const CompareFunction WrestlerComparer::SortByAlphabet{.text = &NameOfSuperstar, .compareTexts = &CompareIgnoringCase};
constinit const CompareFunction WrestlerComparer::Alphabetical{.text = [](const Ptr<WrestlerItem>& w) {
    const std::string name = NameOfSuperstar(w);
    return name.starts_with("The ") ? name.substr(4) : name;
}};

// As it would stand in a battle. Of the gem stats the smallest comes first.
template <float PlayerState::* Stat>
static double InBattle(const Ptr<WrestlerItem>& w)
{
    return (*WrestlerComparer::GetDummyPlayerState(w)).*Stat;
}
constinit const CompareFunction WrestlerComparer::HP{
    [](const Ptr<WrestlerItem>& w) { return -double(WrestlerComparer::GetDummyPlayerState(w)->HP()); }};
constinit const CompareFunction WrestlerComparer::ATK{&InBattle<&PlayerState::ATK>};
constinit const CompareFunction WrestlerComparer::PWR{&InBattle<&PlayerState::PWR>};
constinit const CompareFunction WrestlerComparer::AGI{&InBattle<&PlayerState::AGI>};
constinit const CompareFunction WrestlerComparer::TEC{&InBattle<&PlayerState::TEC>};
constinit const CompareFunction WrestlerComparer::RES{&InBattle<&PlayerState::RES>};
constinit const CompareFunction WrestlerComparer::CHT{&InBattle<&PlayerState::CHT>};

Ptr<PlayerState> WrestlerComparer::GetDummyPlayerState(const Ptr<WrestlerItem>& superstar)
{
    const auto state = New<PlayerState>();
    state->Init(PlayerType::User, superstar, nullptr);
    return state;
}

// ---- What players read of an order

namespace {

enum class Labels { None, FirstLast, DownUp, UpDown, Recruits };

struct SortTypeFacts {
    SortTypeEnum type;
    std::string_view name; // a text key
    const CompareFunction* order = nullptr;
    Labels labels = Labels::None;
    bool turnsArrow = false; // it points the other way than the player's choice
};

using enum SortTypeEnum;
using Order = WrestlerComparer;
constexpr SortTypeFacts kTypes[] = {
    {Talent, "!!SORT_TALENT", &Order::Talent, Labels::FirstLast},
    {Level, "!!SORT_LEVEL", &Order::Level, Labels::DownUp},
    {GemFocus, "!!SORT_GEM_FOCUS", &Order::Gem, Labels::UpDown},
    {Rarity, "!!SORT_RARITY", &Order::Rarity, Labels::DownUp},
    {Era, "!!SORT_ERA", &Order::Era, Labels::UpDown},
    {Newest, "!!SORT_NEWEST", &Order::Newest, Labels::FirstLast},
    {MaxLevel, "!!SORT_UPGRADE", &Order::MaxLevel, Labels::DownUp, true},
    {CollectionID, "!!SORT_COLLECTIONID", &Order::CollectionID, Labels::DownUp, true},
    {Entourage, "!!ROSTER_FILTER_ENTOURAGE", &Order::TrainerSort, Labels::DownUp},
    {Skin, "!!SORT_SKIN", &Order::SkinSort, Labels::DownUp},
    {WrestlerGroup, "!!SORT_SS_GROUP", &Order::WrestlerGroup, Labels::UpDown},
    {Favorites, "!!FAVORITES", &Order::Favorites, Labels::FirstLast},
    {InUse, "!!IN_USE", &Order::InUse, Labels::FirstLast},
    {HP, "!!HP", &Order::HP, Labels::DownUp, true},
    {ATK, "!!ATK", &Order::ATK, Labels::DownUp, true},
    {PWR, "!!PWR", &Order::PWR, Labels::DownUp, true},
    {AGI, "!!AGI", &Order::AGI, Labels::DownUp, true},
    {TEC, "!!TEC", &Order::TEC, Labels::DownUp, true},
    {RES, "!!RES", &Order::RES, Labels::DownUp, true},
    {CHT, "!!CHT", &Order::CHT, Labels::DownUp, true},
    {WrestlerToRecruit, "!!SORT_RECRUITABLE", nullptr, Labels::Recruits},
    {AbilityColor, "!!SORT_ABILITY_COLOR", nullptr, Labels::FirstLast},
    {TrainingPoint, "!!SORT_TP", nullptr, Labels::DownUp, true},
    {SellValue, "!!SORT_PRICE", nullptr, Labels::DownUp, true},
    {Shard, "!!R29_SORT_SHARD", &Order::Shard},
    {Strap, "!!R45_SORT_STRAP", &Order::Strap},
    {Name, "!!TRAINER_SORT_NAME", &Order::SortByAlphabet, Labels::UpDown},
    {ClassTier, "!!R56_SORT_CLASSTIER", &Order::SortByClassTierPriority},
};

const SortTypeFacts& FactsOf(SortTypeEnum type)
{
    static constexpr SortTypeFacts kUnknown{Count, ""};
    for (const SortTypeFacts& facts : kTypes)
        if (facts.type == type) return facts;
    return kUnknown;
}

}

std::string SortEntry::GetName(SortTypeEnum type) { return ZQXLocalization::Get(FactsOf(type).name); }

std::string SortEntry::GetDirectionLabel(SortTypeEnum type, bool reversed)
{
    switch (FactsOf(type).labels) {
    case Labels::FirstLast: return ZQXLocalization::Get(reversed ? "!!SORT_LAST" : "!!SORT_FIRST");
    case Labels::DownUp: return ZQXLocalization::Get(reversed ? "!!SORT_ASCENNDING" : "!!SORT_DESCENDING");
    case Labels::UpDown: return ZQXLocalization::Get(reversed ? "!!SORT_DESCENDING" : "!!SORT_ASCENNDING");
    case Labels::Recruits: return ZQXLocalization::Get(reversed ? "!!SORT_RECRUITED" : "!!SORT_RECRUITABLE");
    case Labels::None: break;
    }
    return "";
}

bool SortEntry::GetDirection(SortTypeEnum type, bool reverse) { return FactsOf(type).turnsArrow != reverse; }

void SortEntry::Deserialize(const Value& record)
{
    SortType = SortTypeEnum(TFUtils::LoadInt(record, "Sort", 0));
    Reversed = TFUtils::LoadBool(record, "Rv", false);
}

// ---- Sorting

std::optional<CompareFunction> WrestlerComparer::GetCompareFunction(SortTypeEnum type)
{
    const CompareFunction* order = FactsOf(type).order;
    return order ? std::optional(*order) : std::nullopt;
}

WrestlerComparer::WrestlerComparer(const List<Ptr<SortEntry>>& entries)
{
    for (const Ptr<SortEntry>& entry : entries) {
        std::optional<CompareFunction> order = entry->compareFunctionOverride;
        if (!order) order = GetCompareFunction(entry->SortType);
        if (order) mSortFunctions.Add({*order, entry->Reversed});
    }
    mSortFunctions.Add({Newest});
}

int CompareFunction::operator()(const Ptr<WrestlerItem>& first, const Ptr<WrestlerItem>& second) const
{
    if (text) return compareTexts(text(first), text(second));
    const double a = number(first), b = number(second);
    return a < b ? -1 : a > b ? 1 : 0;
}

int WrestlerComparer::Compare(const Ptr<WrestlerItem>& first, const Ptr<WrestlerItem>& second) const
{
    for (const SortFunction& rule : mSortFunctions)
        if (const int order = rule.Function(first, second)) return rule.Reversed ? -order : order;
    return 0;
}

// The places of the superstars' texts in their order: equal texts have the same one. Many share few, such as eras.
static std::vector<double> RankTexts(const std::vector<Ptr<WrestlerItem>>& superstars, const CompareFunction& order)
{
    std::vector<std::string> texts;
    for (const Ptr<WrestlerItem>& superstar : superstars) texts.push_back(order.text(superstar));
    std::vector<std::string> distinct = texts;
    std::sort(distinct.begin(), distinct.end());
    distinct.erase(std::unique(distinct.begin(), distinct.end()), distinct.end());
    const auto isLess = [&](const std::string& a, const std::string& b) { return order.compareTexts(a, b) < 0; };
    std::stable_sort(distinct.begin(), distinct.end(), isLess);

    std::unordered_map<std::string_view, double> ranks;
    for (size_t i = 0; i < distinct.size(); ++i) {
        const bool isSame = i > 0 && !isLess(distinct[i - 1], distinct[i]);
        ranks[distinct[i]] = isSame ? ranks[distinct[i - 1]] : double(i);
    }
    std::vector<double> result;
    for (const std::string& text : texts) result.push_back(ranks[text]);
    return result;
}

void WrestlerComparer::Sort(List<Ptr<WrestlerItem>>& superstars) const
{
    const auto firstEmpty =
        std::stable_partition(superstars.begin(), superstars.end(), [](const Ptr<WrestlerItem>& s) { return s && s->Form; });
    const std::vector<Ptr<WrestlerItem>> given(superstars.begin(), firstEmpty);

    std::vector<std::vector<double>> keys; // of each rule, by place in `given`
    for (const SortFunction& rule : mSortFunctions) {
        std::vector<double>& key = keys.emplace_back();
        if (rule.Function.text) key = RankTexts(given, rule.Function);
        else
            for (const Ptr<WrestlerItem>& superstar : given) key.push_back(rule.Function.number(superstar));
        if (rule.Reversed)
            for (double& value : key) value = -value;
    }

    std::vector<size_t> places;
    for (size_t i = 0; i < given.size(); ++i) places.push_back(i);
    std::stable_sort(places.begin(), places.end(), [&](size_t a, size_t b) {
        for (const std::vector<double>& key : keys)
            if (key[a] != key[b]) return key[a] < key[b];
        return false;
    });
    for (size_t i = 0; i < places.size(); ++i) superstars[i] = given[places[i]];
}
