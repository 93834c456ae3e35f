#include "campaign/map/MapTileSpecialRuleController_R46.h"

#include "app/profile/GameStateData.h"
#include "app/profile/PlayerInfoScript.h"
#include "campaign/Chapter_R46.h"
#include "campaign/map/MapCylinderNodeScript.h"
#include "campaign/map/MapStarTileScript.h"
#include "campaign/MapNodeTemplateData.h"
#include "campaign/PVEManager_R46.h"
#include "campaign/PVEUtils_R46.h"
#include "campaign/QuestData.h"
#include "core/ZQXLocalization.h"
#include "engine/ui/Text.h"
#include "net/ICMultiplayer.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"

DESCRIBE(MapTileSpecialRuleController_R46)
{
    FIELDS(BG, ObjSpecialRuleSingle, ObjSpecialRuleSingleDefeatAll, ObjSpecialRuleSingleSurvival, ObjSpecialRuleSingleScoringMatch,
        ObjSpecialRuleSinglePersistent, ObjSpecialRuleSingleDesc, ObjSpecialRuleMultiple, ObjSpecialRuleMultipleDefeatAll,
        ObjSpecialRuleMultipleSurvival, ObjSpecialRuleMultipleScoringMatch, ObjSpecialRuleMultiplePersistent)
    BUTTONS(OnClickRule)
}

void MapTileSpecialRuleController_R46::Populate(const Ptr<QuestData>& quest)
{
    if (!quest) return;
    const Ptr<Chapter_R46> chapter = PVEUtils_R46::GetChapter();
    const Ptr<Quest_R46> inBook = chapter ? PVEUtils_R46::GetQuestById(chapter, quest->ID) : nullptr;
    isDefeatAll = quest->MatchType() == SpecialMatchType::TagTeam && quest->WinType() == "All_SS";
    isSurvival = quest->ListSubMatchType().Contains(SpecialSubMatchType::Survival);
    isPersistent = inBook && inBook->Persistency == 1;
    const bool isScoring = isSurvival && chapter && chapter->isScoringMatch();

    const struct {
        bool applies;
        const Ref<SceneObject>&single, &multiple;
        const char* text;
    } rules[] = {
        {isDefeatAll, ObjSpecialRuleSingleDefeatAll, ObjSpecialRuleMultipleDefeatAll, "!!R46_MAP_TILE_DEFEAT_ALL"},
        {isScoring, ObjSpecialRuleSingleScoringMatch, ObjSpecialRuleMultipleScoringMatch, "!!R49_MAP_TILE_SCORING_MATCH"},
        {isSurvival && !isScoring, ObjSpecialRuleSingleSurvival, ObjSpecialRuleMultipleSurvival, "!!R46_MAP_TILE_SURVIVAL"},
        {isPersistent, ObjSpecialRuleSinglePersistent, ObjSpecialRuleMultiplePersistent, "!!R46_MAP_TILE_PERSISTENT"},
    };
    int count = 0;
    for (const auto& rule : rules) {
        Switch(rule.single, rule.applies);
        Switch(rule.multiple, rule.applies);
        if (!rule.applies) continue;
        ++count;
        Write(ObjSpecialRuleSingleDesc, ZQXLocalization::Get(rule.text));
    }
    Switch(BG, count > 0);
    Switch(ObjSpecialRuleSingle, count == 1);
    Switch(ObjSpecialRuleMultiple, count > 1);
}

void MapTileSpecialRuleController_R46::OnClickRule()
{
    const Ref<MapStarTileScript> tile = GetComponentAbove<MapStarTileScript>();
    const Ref<MapCylinderNodeScript> node = tile ? tile->mMapNodeToAlign : nullptr;
    if (!node) return;
    // The rules told are those of the chosen quest.
    if (PlayerInfoScript::State().CurrentActiveQuest != node->MapNodeData->Quest) node->OnClickQuestNode(false, true);
    if (PlayerInfoScript::State().CurrentActiveQuest == node->MapNodeData->Quest)
        UIManager::Instance()->QueuePush(
            "frontEnd_rules_popup_r46", New<ScreenInfo>(ScreenInfo{{"newChapterData", PVEUtils_R46::GetChapter()}}));
}
