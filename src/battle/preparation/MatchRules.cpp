#include "battle/preparation/MatchRules.h"

#include "battle/rules/Enums.h"
#include "battle/rules/GemModSpawnData.h"
#include "battle/rules/SurvivalMatchData.h"
#include "campaign/QuestData.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Format.h"
#include "engine/core/Text.h"

static MatchRule OfKind(std::string_view kind)
{
    const std::string key = "!!PREP_RULE_" + ToUpper(kind);
    return {ZQXLocalization::Get(key), ZQXLocalization::Get(key + "_DESC")};
}

// Most texts are called as the modifier of the gems is.
static std::string DescribeGems(std::string_view modifier)
{
    constexpr std::pair<std::string_view, std::string_view> kOthers[] = {{"HealthSteal", "HEAL_STEAL"}, {"RandomColor", "RANDOM"},
        {"Directional_Horizontal", "HORIZONTAL"}, {"Directional_Vertical", "VERTICAL"}, {"Directional_Cross", "CROSS"},
        {"Directional_X", "X"}};
    const auto other = std::ranges::find(kOthers, modifier, &std::pair<std::string_view, std::string_view>::first);
    const std::string key =
        "!!STIP_RULE_POPUP_INFO_GEM_MOD_" + (other == std::end(kOthers) ? ToUpper(modifier) : std::string(other->second));
    const std::string text = ZQXLocalization::Get(key);
    return text == key ? ZQXLocalization::Get("!!STIP_RULE_POPUP_DES_SUB_MATCH") : text;
}

MatchRule FindMatchRule(const QuestData& quest)
{
    const List<SpecialSubMatchType> special = quest.ListSubMatchType();
    if (special.Contains(SpecialSubMatchType::Survival)) {
        const Ptr<SurvivalMatchData> row = SurvivalMatchDataManager::GetDataWithDifficulty(quest.ID, quest.Difficulty());
        return {ZQXLocalization::Get("!!STIP_RULE_POPUP_TITLE_SURVIVAL_MATCH"),
            row ? Format(ZQXLocalization::Get("!!STIP_RULE_POPUP_INFO_SURVIVAL_1"), row->TurnCount())
                : ZQXLocalization::Get("!!STIP_RULE_POPUP_DES_SURVIVAL_MATCH")};
    }
    const std::string house = ZQXLocalization::Get("!!STIP_RULE_POPUP_TITLE_SUB_MATCHTYPE");
    if (special.Contains(SpecialSubMatchType::GemModSpawn)) {
        const Ptr<GemModSpawnData> row = GemModSpawnDataManager::GetDataWithDifficulty(quest.ID, quest.Difficulty());
        return {house, DescribeGems(row ? row->GemModifierID() : "")};
    }
    if (special.Contains(SpecialSubMatchType::AlternateGemRate)) return {house, ZQXLocalization::Get("!!STIP_RULE_POPUP_INFO_ALTERNATE_1")};

    switch (quest.MatchType()) {
    case SpecialMatchType::TagTeam:
    case SpecialMatchType::TripleThreat:
    case SpecialMatchType::FatalFourWay:
    case SpecialMatchType::SixMenTagMatch:
    case SpecialMatchType::Gauntlet:
    case SpecialMatchType::Hardcore: return OfKind(NameOf(quest.MatchType()));
    default: return {};
    }
}
