#include "battle/hud/Boost.h"
#include "battle/rules/LinkBonusController.h"
#include "battle/rules/RPS.h"
#include "battle/session/LKGame_R50.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/core/Numbers.h"
#include "engine/core/Text.h"
#include "engine/render/Sprite.h"
#include "items/tiles/SharedSpritesHolder.h"
#include "superstars/model/AbilityItem.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/AbilityData.h"
#include "superstars/rows/EraAndStableData.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/TrainerData.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/rows/WrestlerLinksData.h"

// ---- Class: the colour of its gems

static std::string_view StyleOf(const WrestlerItem& wrestler)
{
    return wrestler.Form->SSGroup() ? wrestler.Form->SSGroup()->SuperstarStyle() : std::string_view();
}
// A superstar without moves has no class to show.
static GemType ShownClass(const WrestlerItem& wrestler)
{
    const Ptr<AbilityItem>& first = wrestler.InnateCards[0];
    return first && first->Form ? first->Form->CType() : GemType::None;
}
static bool IsColor(GemType color) { return StatOfColor(color) != WrestlerStat::None; }

GemType WrestlerItem::GetMainGemType() const { return Form->GetWrestlerClass(); }
int WrestlerItem::GetClassIndex() const { return TFUtils::GetGemTypeIndex(GetMainGemType()); }

List<int> WrestlerItem::GetGemFocusList() const
{
    constexpr size_t kFocusMoves = 3;
    List<int> focus;
    for (size_t i = 0; i < kFocusMoves; ++i) {
        Ptr<AbilityItem> move = InnateCards[i];
        if (!move && i < AbilitySet.size()) move = AbilitySet[i];
        if (move && move->Form) focus.Add(TFUtils::GetGemTypeIndex(move->Form->CType()));
    }
    return focus;
}
Ptr<Sprite> WrestlerItem::GetClassGemSprite() const
{
    List<int> focus = GetGemFocusList();
    const Ref<SharedSpritesHolder>& sprites = SharedSpritesHolder::Instance();
    return focus.empty() || !sprites ? nullptr : sprites->GetClassGemSprite(focus[0], StyleOf(*this));
}

std::string WrestlerItem::GetClassName(GemType color)
{
    return IsColor(color) ? ZQXLocalization::Get("!!CLASS_" + ToUpper(NameOf(color))) : std::string();
}
std::string WrestlerItem::GetClassName() const { return GetClassName(ShownClass(*this)); }
std::string_view WrestlerItem::GetClassLocID(GemType color)
{
    switch (color) {
    case GemType::Black: return "!!CLASSINFO_STRIKER";
    case GemType::Red: return "!!CLASSINFO_POWERHOUSE";
    case GemType::Blue: return "!!CLASSINFO_ACROBAT";
    case GemType::Green: return "!!CLASSINFO_TECHNICIAN";
    case GemType::Yellow: return "!!CLASSINFO_SHOWBOAT";
    case GemType::Purple: return "!!CLASSINFO_TRICKSTER";
    default: return "";
    }
}
std::string WrestlerItem::GetClassInfo(GemType color)
{
    return IsColor(color) ? ZQXLocalization::Get(GetClassLocID(color)) : std::string();
}
std::string WrestlerItem::GetClassInfo() const { return GetClassInfo(ShownClass(*this)); }
std::string WrestlerItem::GetClassAndStyleInfo(GemType color, std::string_view style)
{
    return IsColor(color) ? ZQXLocalization::Get(std::string(GetClassLocID(color)) + "_" + ToUpper(style)) : std::string();
}
std::string WrestlerItem::GetClassAndStyleInfo() const { return GetClassAndStyleInfo(ShownClass(*this), StyleOf(*this)); }
std::string WrestlerItem::GetThemeColor() const
{
    const Ptr<AbilityItem>& first = InnateCards[0];
    return std::string(first && first->Form ? first->Form->GetStringGemColorForText() : "FFFFFF");
}

// ---- Subclass: the fighting style

std::string WrestlerItem::GetSubclassName(std::string_view style)
{
    Style known = Parse(style, Style::None);
    return known == Style::None ? std::string() : ZQXLocalization::Get("!!CLASS_" + ToUpper(NameOf(known)));
}
std::string WrestlerItem::GetSubclassName() const { return GetSubclassName(StyleOf(*this)); }
WrestlerItem::Style WrestlerItem::GetSSSubClass() const { return Form ? Parse(StyleOf(*this), Style::None) : Style::None; }
std::string WrestlerItem::GetSubClassCurrencyID(Style style)
{
    const MiscParams& settings = MiscParams::Instance();
    switch (style) {
    case Style::Chaotic: return settings.ChaoticSubClassCurrencyID;
    case Style::Aggressive: return settings.AggressiveSubClassCurrencyID;
    case Style::Defensive: return settings.DefensiveSubClassCurrencyID;
    default: return settings.FocusedSubClassCurrencyID;
    }
}
std::string WrestlerItem::GetSubClassCurrencyID() const { return GetSubClassCurrencyID(GetSSSubClass()); }
WrestlerItem::Style WrestlerItem::GetAgainstStyle() const
{
    switch (GetSSSubClass()) {
    case Style::Focused: return Style::Chaotic;
    case Style::Chaotic: return Style::Focused;
    case Style::Aggressive: return Style::Defensive;
    case Style::Defensive: return Style::Aggressive;
    default: return Style::None;
    }
}

// ---- Its groups

static Ptr<EraAndStableData> FindStable(const WrestlerItem& wrestler, std::string_view beginning)
{
    return wrestler.Form->Stables().Find([&](const Ptr<EraAndStableData>& stable) { return stable && stable->ID.starts_with(beginning); });
}
Ptr<EraAndStableData> WrestlerItem::GetClassData() const { return FindStable(*this, "Color"); }
Ptr<EraAndStableData> WrestlerItem::GetEraData() const { return FindStable(*this, "Era"); }
Ptr<EraAndStableData> WrestlerItem::GetTierData() const { return FindStable(*this, "Tier_"); }
Ptr<EraAndStableData> WrestlerItem::GetRarityData() const { return FindStable(*this, "Rarity_"); }

// ---- What it may enter

bool WrestlerItem::IsMatchGender(GenderType gender) const { return Form->SSGroup() && Form->SSGroup()->Gender() == gender; }

// The requirement names the superstar itself, one of its groups, or one of its links.
static bool IsNamed(const WrestlerItem& wrestler, std::string_view requirement)
{
    return requirement == wrestler.Form->ID || wrestler.Form->IsStablesContains(requirement) ||
           LinkBonusController::DoesWrestlerHaveLink(*wrestler.Form, requirement);
}

// "Rarity_4" and "Tier_Gold" ask for at least that, or for exactly that. Without a value they ask for nothing.
static bool HasRung(const WrestlerData& row, std::string_view requirement, bool exact)
{
    const auto suffices = [exact](auto own, auto asked) { return exact ? own == asked : own >= asked; };
    const List<std::string> pieces = Split(requirement, '_');
    if (pieces[0] != "Rarity" && pieces[0] != "Tier") return false;
    if (pieces.size() == 1) return true;
    if (pieces[0] == "Rarity") {
        int rarity = 0;
        return TryParseNumber(pieces.back(), rarity) && suffices(row.Rarity(), rarity);
    }
    const std::optional<WrestlerTier> tier = Parse<WrestlerTier>(pieces.back(), EnumText::AnyCase);
    return tier && suffices(row.Tier(), *tier);
}

bool WrestlerItem::CanHeFightThisMatch(std::string_view requirement, GenderType gender, bool exact) const
{
    if (gender != GenderType::Universal && !IsMatchGender(gender)) return false;
    if (requirement.empty() || IsNamed(*this, requirement)) return true;
    const int trainers = TrainerDataManager::GetRequiredTrainerCountForMatch(requirement);
    if (trainers >= 1 && GetTrainerCount() >= trainers) return true;
    return HasRung(*Form, requirement, exact);
}

bool WrestlerItem::CanHeFightThisMatch(const List<std::string>& requirements, bool matchAll) const
{
    if (requirements.empty()) return true;
    if (!matchAll) return requirements.Any([&](const std::string& requirement) { return IsNamed(*this, requirement); });
    int rarity = 1;
    WrestlerTier tier = WrestlerTier::Bronze;
    for (const std::string& requirement : requirements) {
        const List<std::string> pieces = Split(requirement, '_');
        if (pieces[0] == "Rarity") {
            if (int asked; pieces.size() > 1 && TryParseNumber(pieces.back(), asked)) rarity = asked;
        } else if (pieces[0] == "Tier") {
            if (pieces.size() > 1) tier = Parse(pieces.back(), tier, EnumText::AnyCase);
        } else if (!IsNamed(*this, requirement)) {
            return false;
        }
    }
    return Form->Rarity() >= rarity && Form->Tier() >= tier; // each on its own
}

bool WrestlerItem::MatchCSSCondition(std::string_view condition) const
{
    if (condition.empty()) return false;
    auto isIt = [&](const Ptr<EraAndStableData>& group) { return group && group->ID == condition; };
    return condition == Form->GroupID() || Form->Stables().Any(isIt) ||
           WrestlerLinksDataManager::Instance().GetSSLinkList(Form->GroupID()).Any(isIt);
}

void WrestlerItem::UpdateRPSAdvantage(const List<Ptr<WrestlerItem>>& opponents)
{
    HasRPSAdvantage = false;
    const Ptr<WrestlerItem> self = Self(this);
    const int count = std::min(LKGame_R50::GetOpponentWrestlerCount(), opponents.Count());
    for (int i = 0; i < count && !HasRPSAdvantage; ++i) HasRPSAdvantage = RPS::IsStrongAgainst(self, opponents[size_t(i)]);
    if (HasRPSAdvantage)
        RPSBoostBonus = New<Boost>(GetClassGemSprite(), ZQXLocalization::Get("!!RPS_BENEFIT"), 0, WrestlerTier::Gold, false);
}
