#include "battle/preparation/MatchRules.h"

#include "app/profile/LKPVEProgressionData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/hud/StipulationRuleUIPopupController.h"
#include "battle/rules/Enums.h"
#include "battle/rules/GemModSpawnData.h"
#include "battle/rules/SurvivalMatchData.h"
#include "campaign/Book_R46.h"
#include "campaign/ChapterData.h"
#include "campaign/ChapterProgress_R46.h"
#include "campaign/PVEUtils_R46.h"
#include "campaign/QuestData.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/core/Format.h"
#include "engine/core/Text.h"

static MatchRule OfKind(std::string_view kind)
{
    const std::string key = "!!PREP_RULE_" + ToUpper(kind);
    return {ZQXLocalization::Get(key), ZQXLocalization::Get(key + "_DESC")};
}

static std::string DescribeGems(std::string_view modifier)
{
    const char* rule = StipulationRuleUIPopupController::RuleOf(Parse<GemModifier>(modifier).value_or(GemModifier::None));
    return ZQXLocalization::Get(rule ? rule : "!!STIP_RULE_POPUP_DES_SUB_MATCH");
}

MatchRule FindMatchRule(const QuestData& quest)
{
    const Ptr<ChapterData> chapter = quest.Chapter();
    if (const Ptr<Book_R46> book = chapter && chapter->IsTicketedEventR46() ? PVEUtils_R46::GetBook() : nullptr;
        book && book->IsWebGrandTour)
        return {ZQXLocalization::Get("!!PREP_RULE_TIMED"),
            ZQXLocalization::Fill("!!PREP_RULE_TIMED_DESC", MiscParams::Instance().WgtMaxBattleTime / 60)};
    const List<SpecialSubMatchType> special = quest.ListSubMatchType();
    if (special.Contains(SpecialSubMatchType::Survival)) {
        const Ptr<SurvivalMatchData> row = SurvivalMatchDataManager::GetDataWithDifficulty(quest.ID, quest.Difficulty());
        return {ZQXLocalization::Get("!!STIP_RULE_POPUP_TITLE_SURVIVAL_MATCH"),
            row ? ZQXLocalization::Fill("!!STIP_RULE_POPUP_INFO_SURVIVAL_1", row->TurnCount())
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

int StarsWonIn(const Ptr<QuestData>& quest, int difficulty)
{
    int stars = 0;
    const Ptr<ChapterData> chapter = quest->Chapter();
    if (!chapter || !chapter->IsTicketedEventR46()) PlayerInfoScript::Progress().GetQuestStarCount(difficulty, quest, stars);
    else if (const auto won = PVEUtils_R46::GetQuestProgressById(PVEUtils_R46::GetChapterProgressById(chapter->ID, difficulty), quest->ID))
        stars = won->Stars;
    return std::max(stars, 0);
}
