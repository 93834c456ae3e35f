// PostMatchSummary: what only some modes show beside rewards and fighters.
#include "app/assets/ZQXResourceManager.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/results/PostMatchBattleScore_r49.h"
#include "battle/results/PostMatchController_r16.h"
#include "battle/results/PostMatchSummary.h"
#include "battle/results/PostMatchSummaryParts.h"
#include "battle/rules/PlayerState.h"
#include "battle/session/BattleConnectionManager_R50.h"
#include "battle/session/LKGame_R50.h"
#include "campaign/Chapter_R46.h"
#include "campaign/PVEUtils_R46.h"
#include "core/EngineUtils.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/animation/Tween.h"
#include "engine/core/DelayedCalls.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "factions/boss/FBAccoladeSlot_R55.h"
#include "factions/boss/lobby/FBRoomData_R53.h"
#include "factions/boss/MilestonePostMatchController_R55.h"
#include "factions/boss/PostMatchAccolade.h"
#include "factions/invasion/FactionInvasionManager_R28.h"
#include "factions/invasion/InvasionMapData_R28.h"
#include "superstars/figures/FigurePicture.h"
#include "ui/TemplateParts.h"

void PostMatchSummary::PopulateBattleScoreSummary(bool isWin)
{
    const Ptr<Chapter_R46> chapter = PVEUtils_R46::GetChapter();
    if (!chapter || !chapter->ActiveScoring || chapter->ScoringRules.empty()) return;
    if (GetObject().GetComponentBelow<PostMatchBattleScore_r49>()) return; // a skipped step runs again
    const Ref<SceneObject> panel = ZQXResourceManager::LoadTemplate("R49/stipulation/PostMatchScoring_r49");
    if (!panel) return;
    const Ref<PostMatchBattleScore_r49> points = Instantiate(panel, &GetObject())->GetComponent<PostMatchBattleScore_r49>();
    points->Populate(isWin);
    if (!isWin) points->GetObject().GetRectTransform().SetAnchoredPosition({0, 282}); // below what the winner says
    if (!normalSSPortraitRoot) return;
    constexpr float kSmaller = 0.7f, kLower = -386, kSeconds = 0.25f; // the ring makes room for the points
    Tween::Scale(normalSSPortraitRoot, {kSmaller, kSmaller, 1}, kSeconds);
    Tween::AnchoredPosition(normalSSPortraitRoot, {0, kLower}, kSeconds);
}

void PostMatchSummary::PopulateTotalInvasionScore()
{
    if (postMatchControllerR16->flowType != PostMatchFlow::InvasionPostMatchVictoryFlow_r28) return;
    const Ptr<InvasionMapData_R28>& map = PlayerInfoScript::Instance()->invasionMapData_R28;
    const Ptr<InvasionTeamData_R28> team = map ? map->GetTeamByTeamId(FactionInvasionManager_R28::TeamId()) : nullptr;
    Write(invasionPointText, EngineUtils::FormatTruncateLargeNum(team ? team->invasionPoint : 0));
}

// ---- Against a faction's boss

void PostMatchSummary::ShowBeatenBoss()
{
    const Ptr<PlayerState> boss = LKGame_R50::InRing(PlayerType::Opponent);
    if (beatenBoss && boss) ActivateAndSetSuperstarPortrait({beatenBoss}, 0, boss->Wrestler, "Sorrow");
}

void PostMatchSummary::ShowNoRewardText()
{
    std::string text;
    if (m_bossRewards == 0) text = ZQXLocalization::Fill("!!R53_OTR_REPEAT", MiscParams::Instance().FBAFKThreshold / 60);
    if (!postMatchControllerR16->GetAllCSSRewards().empty()) text = "";
    if (postMatchControllerR16->isAfk) text = ZQXLocalization::Get("!!R55_AFK_POSTMATCH_DESC");
    Write(fbNoRewardText, text);
}

void PostMatchSummary::PopulatePostMatchQOLProgress()
{
    if (BattleConnectionManager_R50::IsBossBattleMode()) Switch(QoLProgress, true);
}
void PostMatchSummary::ShowDefeatProgress()
{
    if (defeatScript && BattleConnectionManager_R50::IsBossBattleMode()) Switch(defeatScript->QoLProgress, true);
}

void PostMatchSummary::PopulatePostMatchAccolade()
{
    const Ref<LKGame_R50>& battle = LKGame_R50::Instance();
    for (const Ref<FBAccoladeSlot_R55>& place : FbAccoladeSlot) Switch(place, false);
    if (!BattleConnectionManager_R50::IsBossBattleMode() || !battle || !battle->fbRoomData || !battle->postMatchAccolade) return;
    size_t next = 0;
    for (const auto& [id, player] : battle->fbRoomData->slotsData) {
        if (!player || next >= FbAccoladeSlot.size()) continue;
        const Ref<FBAccoladeSlot_R55>& place = FbAccoladeSlot[next++];
        Switch(place, true);
        const PlayerAccoladeInfo* accolade = battle->postMatchAccolade->dictPlayer.Find(player->ID);
        std::string title = accolade ? accolade->GetTitleDescription() : "";
        if (accolade && title.empty() && postMatchControllerR16->isAfk) title = ZQXLocalization::Get("!!R55_AFK_TEXT");
        place->Populate(*player, title, accolade ? accolade->score : 0, accolade ? accolade->GetTitleTooltip() : "",
            accolade && battle->postMatchAccolade->mvpId == player->ID);
    }
}
