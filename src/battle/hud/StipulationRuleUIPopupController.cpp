#include "battle/hud/StipulationRuleUIPopupController.h"

#include "app/profile/GameStateData.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerSaveData.h"
#include "battle/hud/StipulationRuleController.h"
#include "battle/rules/GemModifierData.h"
#include "battle/rules/GemModSpawnData.h"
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
    FIELD(ListGemModSpawnIconInfo).Size(kIconSlots);
    FIELD(ListGemAlternateIconInfo).Size(kIconSlots);
    FIELD(ListGemIconInfo).Size(kIconSlots);
    BUTTONS(OnClickClose)
}

static Ptr<QuestData> ActiveQuest() { return PlayerInfoScript::State().CurrentActiveQuest; }
static PVEManager_R46& Books() { return *PlayerInfoScript::Instance()->SaveData->PVEManager_R46; }
static void WriteKey(const Ref<Text>& label, const char* key) { Write(label, ZQXLocalization::Get(key)); }

bool StipulationRuleUIPopupController::IsDefeatAllMatch()
{
    return ActiveQuest() && ActiveQuest()->MatchType() == SpecialMatchType::TagTeam && ActiveQuest()->WinType() == "All_SS";
}

void StipulationRuleUIPopupController::Populate()
{
    const Ref<StipulationRuleController> rules = StipulationRuleController::Instance();
    rules->LoadData();
    const bool isSurvival = rules->IsSurvivalMatch(), hasModifier = rules->IsGemModSpawnMode(), hasRates = rules->IsAlternateGemRateMode();
    if (isSurvival) {
        if (Books().currentChapter && Books().currentChapter->isScoringMatch()) ShowScoringRules();
        else ShowSurvival();
    }
    if (hasModifier && isSurvival) ShowBesideSurvival(SpecialSubMatchType::GemModSpawn);
    else if (hasModifier) {
        Switch(GemModRoot, true);
        WriteKey(TextTitle, "!!STIP_RULE_POPUP_TITLE_SUB_MATCHTYPE");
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
        PlayerInfoScript::Player().SetFirstTimeUniversalNode(false);
        Switch(UniversalNodeInfo, true);
    }
    if (hasModifier && hasRates && !isSurvival) {
        Switch(GemModSpawnInfoLight, false);
        if (AlternateGemInfoBG) AlternateGemInfoBG->SetSprite(bgDarkBlue);
    }
    for (const Ref<Text>& heading : {TextTitle, TextSubDescription}) Switch(heading, heading && !heading->GetText().empty());
    Switch(objSpecialRule, IsDefeatAllMatch());
    if (Books().currentQuest) Switch(objPersistent, Books().currentQuest->Persistency == 1);
}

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
    if (SurvivalMatchInfo)
        for (const Ref<Canvas>& canvas : SurvivalMatchInfo->GetComponentsBelow<Canvas>(Inactive::Include)) canvas->SetSortingLayer("UI");

    const bool isMixed = ActiveQuest() && ActiveQuest()->isUniversalNode();
    const Ptr<SurvivalMatchData> row = StipulationRuleController::Instance()->SurvivalData;
    for (int i = 0; i < ListSurvivalMatchInfoText.Count(); ++i) {
        const std::string text =
            ZQXLocalization::Get(Format("!!STIP_RULE_POPUP_INFO_SURVIVAL_{0}{1}", i + 1, isMixed ? "_MIXEDMATCH" : ""));
        const bool isFilled = i > 0 || (row && !isMixed);
        Write(ListSurvivalMatchInfoText[size_t(i)],
            isFilled ? Format(text, i == 0 ? row->TurnCount() : MiscParams::Instance().TagCooldown) : text);
    }
}

void StipulationRuleUIPopupController::ShowScoringRules()
{
    const Ptr<Chapter_R46> chapter = Books().currentChapter;
    const Ptr<Quest_R46> quest = Books().currentQuest;
    if (!chapter || !quest) return;
    Switch(ScoringRuleRoot, true);
    const Ptr<SurvivalMatchData> row = StipulationRuleController::Instance()->SurvivalData;
    const int turns = quest->ScoringTurn != 0 ? quest->ScoringTurn : row ? row->TurnCount() : 0;
    Write(ScoringRuleDesc_1, Format(ZQXLocalization::Get("!!R49_RULES_SCORING_MATCH_DESC_1"), turns));
    const auto score = [&, stars = chapter->ScoringStar](size_t star) {
        return star < stars.size() ? int(std::ceil(stars[star] * float(quest->MaxScore))) : quest->MaxScore;
    };
    Write(ScoringRuleDesc_2, Format(ZQXLocalization::Get("!!R49_RULES_SCORING_MATCH_DESC_2"), score(0), score(1), score(2)));
}

// What a gem with the modifier does; snowfall and smoke share a text, whatever they bring.
std::string StipulationRuleUIPopupController::DescribeModifier(GemModifier modifier)
{
    static constexpr std::pair<GemModifier, const char*> kKeys[] = {{GemModifier::Multiplier, "MULTIPLIER"},
        {GemModifier::Immobile, "IMMOBILE"}, {GemModifier::Reinforced, "REINFORCED"}, {GemModifier::RandomColor, "RANDOM"},
        {GemModifier::Directional_Horizontal, "HORIZONTAL"}, {GemModifier::Directional_Vertical, "VERTICAL"},
        {GemModifier::Directional_Cross, "CROSS"}, {GemModifier::Directional_X, "X"}, {GemModifier::Silenced, "SILENCED"},
        {GemModifier::Injured, "INJURED"}, {GemModifier::Blast, "BLAST"}, {GemModifier::Charge, "CHARGE"}, {GemModifier::Strike, "STRIKE"},
        {GemModifier::Block, "BLOCK"}, {GemModifier::Countdown, "COUNTDOWN"}, {GemModifier::Trap, "TRAP"},
        {GemModifier::HealthSteal, "HEAL_STEAL"}, {GemModifier::Heal, "HEAL"}, {GemModifier::Submission, "SUBMISSION"},
        {GemModifier::RandomMod, "RANDOMMOD"}, {GemModifier::SnowfallNull, "SNOWFALLNULL"}, {GemModifier::SmokeNull, "SMOKENULL"},
        {GemModifier::SuperCountdown, "SUPER_COUNTDOWN"}};
    std::string key;
    for (const auto& [known, name] : kKeys)
        if (known == modifier) key = name;
    if (key.empty() && modifier > GemModifier::SnowfallNull && modifier <= GemModifier::SnowfallRainbow) key = "SNOWFALL";
    if (key.empty() && modifier > GemModifier::SmokeNull && modifier <= GemModifier::SmokeRainbow) key = "SMOKE";
    const std::string rule = key.empty() ? "" : ZQXLocalization::Get("!!STIP_RULE_POPUP_INFO_GEM_MOD_" + key);
    if (modifier == GemModifier::RandomMod) return ToUpper(rule);
    const Ptr<GemModifierData> row = GemModifierDataManager::Instance().GetData(NameOf(modifier));
    return ToUpper(Format(ZQXLocalization::Get("!!STIP_RULE_POPUP_INFO_GEM_TYPE") + " ", row ? row->DisplayName() : "") + rule);
}
