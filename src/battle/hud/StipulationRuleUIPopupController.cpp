/*
 * Fills the popup for the active quest by switching on a section for each rule that applies.
 * Populate has StipulationRuleController load its rows first, because the sections read them from
 * there. A survival match takes the main part, with either survival or scoring texts, and pushes a
 * modifier or changed gem rates into one shared lower section. Without survival, each of those two
 * gets a root of its own, and both can be on together.
 */
#include "battle/hud/StipulationRuleUIPopupController.h"

#include "app/profile/GameStateData.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/hud/StipulationRuleController.h"
#include "battle/rules/GemModifierData.h"
#include "battle/rules/GemModSpawnData.h"
#include "battle/rules/GemNames.h"
#include "battle/rules/SurvivalMatchData.h"
#include "campaign/Chapter_R46.h"
#include "campaign/PVEManager_R46.h"
#include "campaign/Quest_R46.h"
#include "campaign/QuestData.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/core/Format.h"
#include "engine/core/Text.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/TemplateParts.h"

static constexpr int kIconSlots = 7; // a modifier and six colours

DESCRIBE(StipulationRuleUIPopupController)
{
    FIELDS(TextTitle, TextMainDescription, UniversalNodeInfo, SurvivalMatchInfo, GemModRoot, GemModSpawnInfoLight, GemModSpawnInfo,
        AlternateGemRoot, AlternateGemInfoBG, AlternateGemInfo, TextSubDescription, GemIconInfoRoot, bgDarkBlue, ScoringRuleRoot,
        ScoringRuleDesc_1, ScoringRuleDesc_2, objSpecialRule, objPersistent)
    FIELD(ListSurvivalMatchInfoText).Size(3);
    // The size follows the slot numbers of StipulationRuleController: 0 for the modifier, 1 to 6
    // for the colours in the order of kGems.
    FIELD(ListGemModSpawnIconInfo).Size(kIconSlots);
    FIELD(ListGemAlternateIconInfo).Size(kIconSlots);
    FIELD(ListGemIconInfo).Size(kIconSlots);
    BUTTONS(OnClickClose)
}

static Ptr<QuestData> ActiveQuest() { return PlayerInfoScript::State().CurrentActiveQuest; }
static void WriteKey(const Ref<Text>& label, const char* key) { Write(label, ZQXLocalization::Get(key)); }

bool StipulationRuleUIPopupController::IsDefeatAllMatch()
{
    // Both conditions are needed: a tag team match with another win type does not count, and
    // neither does having no active quest.
    return ActiveQuest() && ActiveQuest()->MatchType() == SpecialMatchType::TagTeam && ActiveQuest()->WinType() == "All_SS";
}

void StipulationRuleUIPopupController::Populate()
{
    const Ref<StipulationRuleController> rules = StipulationRuleController::Instance();
    rules->LoadData();
    const bool isSurvival = rules->IsSurvivalMatch(), hasModifier = rules->IsGemModSpawnMode(), hasRates = rules->IsAlternateGemRateMode();
    if (isSurvival) {
        // The scoring texts replace the survival texts, they do not join them. Without a current
        // chapter the match is explained as plain survival.
        if (PlayerInfoScript::Books().currentChapter && PlayerInfoScript::Books().currentChapter->isScoringMatch()) ShowScoringRules();
        else ShowSurvival();
    }
    if (hasModifier && isSurvival) ShowBesideSurvival(SpecialSubMatchType::GemModSpawn);
    else if (hasModifier) {
        Switch(GemModRoot, true);
        WriteKey(TextTitle, "!!STIP_RULE_POPUP_TITLE_SUB_MATCHTYPE");
        // No row is treated as a random modifier. An id that does not parse becomes None instead,
        // and the text is then built for None.
        const std::string_view id = rules->GemModData ? rules->GemModData->GemModifierID() : "RandomMod";
        Write(GemModSpawnInfo, DescribeModifier(Parse<GemModifier>(id).value_or(GemModifier::None)));
        rules->ShowGemInfoDataInsidePopup(ListGemModSpawnIconInfo, SpecialSubMatchType::GemModSpawn);
    }
    if (hasRates && isSurvival) ShowBesideSurvival(SpecialSubMatchType::AlternateGemRate);
    else if (hasRates) {
        Switch(AlternateGemRoot, true);
        WriteKey(TextTitle, "!!STIP_RULE_POPUP_TITLE_SUB_MATCHTYPE");
        WriteKey(AlternateGemInfo, "!!STIP_RULE_POPUP_INFO_ALTERNATE_1");
        rules->ShowGemInfoDataInsidePopup(ListGemAlternateIconInfo, SpecialSubMatchType::AlternateGemRate);
    }
    if (ActiveQuest() && ActiveQuest()->isUniversalNode()) {
        // Populate changes player data here, not just the screen: showing this section ends the
        // first-time state of the universal node.
        PlayerInfoScript::Player().SetFirstTimeUniversalNode(false);
        Switch(UniversalNodeInfo, true);
    }
    // Here both roots were switched on above and share the popup, so the light part is hidden and
    // the background of the rates changes. With one rule alone neither is touched.
    if (hasModifier && hasRates && !isSurvival) {
        Switch(GemModSpawnInfoLight, false);
        if (AlternateGemInfoBG) AlternateGemInfoBG->SetSprite(bgDarkBlue);
    }
    // Has to follow the branches above, since they write these texts. A heading that is still
    // empty is hidden, so that it takes no room.
    for (const Ref<Text>& heading : {TextTitle, TextSubDescription}) Switch(heading, heading && !heading->GetText().empty());
    Switch(objSpecialRule, IsDefeatAllMatch());
    // Without a current quest the object keeps the state it had.
    if (PlayerInfoScript::Books().currentQuest) Switch(objPersistent, PlayerInfoScript::Books().currentQuest->Persistency == 1);
}

// May run twice in one Populate, for the modifier and for the rates, on the same ListGemIconInfo.
// That works because the modifier uses slot 0 and the colours slots 1 to 6, so neither call
// overwrites the icons of the other.
void StipulationRuleUIPopupController::ShowBesideSurvival(SpecialSubMatchType rule)
{
    Switch(TextSubDescription, true);
    WriteKey(TextSubDescription, "!!STIP_RULE_POPUP_DES_SUB_MATCH");
    Switch(GemIconInfoRoot, true);
    StipulationRuleController::Instance()->ShowGemInfoDataInsidePopup(ListGemIconInfo, rule);
}

void StipulationRuleUIPopupController::ShowSurvival()
{
    WriteKey(TextTitle, "!!STIP_RULE_POPUP_TITLE_SURVIVAL_MATCH");
    Switch(TextMainDescription, true);
    WriteKey(TextMainDescription, "!!STIP_RULE_POPUP_DES_SURVIVAL_MATCH");
    Switch(SurvivalMatchInfo, true);
    // Inactive canvases are included, so that one switched on later is already in the right
    // sorting layer.
    if (SurvivalMatchInfo)
        for (const Ref<Canvas>& canvas : SurvivalMatchInfo->GetComponentsBelow<Canvas>(Inactive::Include)) canvas->SetSortingLayer("UI");

    static constexpr const char* kTexts[][3] = {
        {"!!STIP_RULE_POPUP_INFO_SURVIVAL_1", "!!STIP_RULE_POPUP_INFO_SURVIVAL_2", "!!STIP_RULE_POPUP_INFO_SURVIVAL_3"},
        {"!!STIP_RULE_POPUP_INFO_SURVIVAL_1_MIXEDMATCH", "!!STIP_RULE_POPUP_INFO_SURVIVAL_2_MIXEDMATCH",
            "!!STIP_RULE_POPUP_INFO_SURVIVAL_3_MIXEDMATCH"}};
    // Picks the row of kTexts: false reads row 0, true row 1 with the texts for mixed matches.
    const bool isMixed = ActiveQuest() && ActiveQuest()->isUniversalNode();
    const Ptr<SurvivalMatchData> row = StipulationRuleController::Instance()->SurvivalData;
    // Paired by position with the three texts: the turn count goes into the first, the tag
    // cooldown into the second and third. Without a survival row the first shows 0.
    const int numbers[] = {row ? row->TurnCount() : 0, MiscParams::Instance().TagCooldown, MiscParams::Instance().TagCooldown};
    // Stops at the shorter of labels and texts, so a fourth label would not read past the end of
    // numbers.
    for (size_t i = 0; i < std::min<size_t>(ListSurvivalMatchInfoText.size(), 3); ++i)
        Write(ListSurvivalMatchInfoText[i], Format(ZQXLocalization::Get(kTexts[isMixed][i]), numbers[i]));
}

void StipulationRuleUIPopupController::ShowScoringRules()
{
    const Ptr<Chapter_R46> chapter = PlayerInfoScript::Books().currentChapter;
    const Ptr<Quest_R46> quest = PlayerInfoScript::Books().currentQuest;
    // Both are read below, so the method leaves before switching anything on if one is missing.
    if (!chapter || !quest) return;
    Switch(ScoringRuleRoot, true);
    const Ptr<SurvivalMatchData> row = StipulationRuleController::Instance()->SurvivalData;
    // The quest's own turn count wins unless it is 0; then the survival row decides, and without a
    // row it is 0. With ScoringTurn 0 and a row of 8 turns, the text says 8.
    const int turns = quest->ScoringTurn != 0 ? quest->ScoringTurn : row ? row->TurnCount() : 0;
    Write(ScoringRuleDesc_1, ZQXLocalization::Fill("!!R49_RULES_SCORING_MATCH_DESC_1", turns));
    // Turns the share for a star into points, rounded up so that the number shown is never below
    // the share: 0.5 of a MaxScore of 1001 is 500.5 and shows as 501. A star without an entry asks
    // for the full MaxScore.
    const auto score = [&, stars = chapter->ScoringStar](size_t star) {
        return star < stars.size() ? ToInt(std::ceil(stars[star] * float(quest->MaxScore))) : quest->MaxScore;
    };
    Write(ScoringRuleDesc_2, ZQXLocalization::Fill("!!R49_RULES_SCORING_MATCH_DESC_2", score(0), score(1), score(2)));
}

// Snowfall and smoke share a text, whatever they bring.
const char* StipulationRuleUIPopupController::RuleOf(GemModifier modifier)
{
    switch (modifier) {
    case GemModifier::Multiplier: return "!!STIP_RULE_POPUP_INFO_GEM_MOD_MULTIPLIER";
    case GemModifier::Immobile: return "!!STIP_RULE_POPUP_INFO_GEM_MOD_IMMOBILE";
    case GemModifier::Reinforced: return "!!STIP_RULE_POPUP_INFO_GEM_MOD_REINFORCED";
    case GemModifier::RandomColor: return "!!STIP_RULE_POPUP_INFO_GEM_MOD_RANDOM";
    case GemModifier::Directional_Horizontal: return "!!STIP_RULE_POPUP_INFO_GEM_MOD_HORIZONTAL";
    case GemModifier::Directional_Vertical: return "!!STIP_RULE_POPUP_INFO_GEM_MOD_VERTICAL";
    case GemModifier::Directional_Cross: return "!!STIP_RULE_POPUP_INFO_GEM_MOD_CROSS";
    case GemModifier::Directional_X: return "!!STIP_RULE_POPUP_INFO_GEM_MOD_X";
    case GemModifier::Silenced: return "!!STIP_RULE_POPUP_INFO_GEM_MOD_SILENCED";
    case GemModifier::Injured: return "!!STIP_RULE_POPUP_INFO_GEM_MOD_INJURED";
    case GemModifier::Blast: return "!!STIP_RULE_POPUP_INFO_GEM_MOD_BLAST";
    case GemModifier::Charge: return "!!STIP_RULE_POPUP_INFO_GEM_MOD_CHARGE";
    case GemModifier::Strike: return "!!STIP_RULE_POPUP_INFO_GEM_MOD_STRIKE";
    case GemModifier::Block: return "!!STIP_RULE_POPUP_INFO_GEM_MOD_BLOCK";
    case GemModifier::Countdown: return "!!STIP_RULE_POPUP_INFO_GEM_MOD_COUNTDOWN";
    case GemModifier::Trap: return "!!STIP_RULE_POPUP_INFO_GEM_MOD_TRAP";
    case GemModifier::HealthSteal: return "!!STIP_RULE_POPUP_INFO_GEM_MOD_HEAL_STEAL";
    case GemModifier::Heal: return "!!STIP_RULE_POPUP_INFO_GEM_MOD_HEAL";
    case GemModifier::Submission: return "!!STIP_RULE_POPUP_INFO_GEM_MOD_SUBMISSION";
    case GemModifier::RandomMod: return "!!STIP_RULE_POPUP_INFO_GEM_MOD_RANDOMMOD";
    case GemModifier::SnowfallNull: return "!!STIP_RULE_POPUP_INFO_GEM_MOD_SNOWFALLNULL";
    case GemModifier::SmokeNull: return "!!STIP_RULE_POPUP_INFO_GEM_MOD_SMOKENULL";
    case GemModifier::SuperCountdown: return "!!STIP_RULE_POPUP_INFO_GEM_MOD_SUPER_COUNTDOWN";
    // These two return at once so that they never reach the family tests below. Null tells
    // DescribeModifier that there is no rule text.
    case GemModifier::SnowfallAll:
    case GemModifier::SmokeAll: return nullptr;
    default: break;
    }
    // Reached by modifiers without a case above. A new modifier that belongs to neither family
    // gets no text until it has its own case.
    if (IsSnowfallGem(modifier)) return "!!STIP_RULE_POPUP_INFO_GEM_MOD_SNOWFALL";
    return IsSmokeGem(modifier) ? "!!STIP_RULE_POPUP_INFO_GEM_MOD_SMOKE" : nullptr;
}

std::string StipulationRuleUIPopupController::DescribeModifier(GemModifier modifier)
{
    const char* key = RuleOf(modifier);
    // RuleOf may return null, which must not go to the localization; the rule is then empty.
    const std::string rule = key ? ZQXLocalization::Get(key) : "";
    // A random modifier has no type to name, so its rule stands alone.
    if (modifier == GemModifier::RandomMod) return ToUpper(rule);
    const Ptr<GemModifierData> row = GemModifierDataManager::Instance().GetData(NameOf(modifier));
    // Joins the line with the display name and the rule, and capitalizes afterwards so that the
    // name is covered too. Without a row the name is left empty, but the rule still shows.
    return ToUpper(ZQXLocalization::Fill("!!STIP_RULE_POPUP_INFO_GEM_TYPE", row ? row->DisplayName() : "") + " " + rule);
}
