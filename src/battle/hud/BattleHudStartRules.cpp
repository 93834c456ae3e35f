/*
 * Chooses at the start of a match how its special rules are announced. Matches outside a ticketed
 * event, or without a current chapter and quest, pass silently. Otherwise the chapter's scoring
 * rules decide between a queued overlay screen and a banner made from a prefab.
 */
#include "battle/hud/BattleHudControllerUI_R50.h"

#include "app/profile/GameStateData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/hud/StipulationInMatchOverlayScript_r49.h"
#include "battle/hud/WinningConditionFXController_R46.h"
#include "battle/rules/BattleScoreData.h"
#include "campaign/Chapter_R46.h"
#include "campaign/ChapterData.h"
#include "campaign/PVEManager_R46.h"
#include "campaign/QuestData.h"
#include "engine/scene/Instantiate.h"
#include "ui/stack/UIManager.h"

// A match of an event tells its special rules: with points of its own on a page, else in a banner.
void BattleHudControllerUI_R50::OnStartGame()
{
    const PVEManager_R46& books = PlayerInfoScript::Books();
    const Ptr<QuestData> quest = PlayerInfoScript::State().CurrentActiveQuest;
    if (!quest || !quest->Chapter() || !quest->Chapter()->IsTicketedEventR46() || !books.currentChapter || !books.currentQuest) return;
    if (ShouldShowOverlayPopup(books.currentChapter)) {
        UIManager::Instance()->QueuePush(StipulationInMatchOverlayScript_r49::TEMPLATE_NAME, New<ScreenInfo>());
        return;
    }
    const List<std::string> rules = StipulationInMatchOverlayScript_r49::GetWinConditions();
    std::string text;
    // Three rules A, B and C become "A", a line break, then "B C": the first has a line to itself
    // and the others share the next.
    for (size_t i = 0; i < rules.size(); ++i) text += (i == 0 ? "" : i == 1 ? "\n" : " ") + rules[i];
    if (!text.empty()) ShowFxWinningCondition(text);
}

bool BattleHudControllerUI_R50::ShouldShowOverlayPopup(const Ptr<Chapter_R46>& chapter) const
{
    return chapter && chapter->ScoringRules.Any([](const std::string& id) {
        // One rule that is not universal is enough for the overlay. Ids without a row don't count,
        // and a chapter without rules gets the banner.
        const Ptr<BattleScoreData> rule = BattleScoreDataManager::Instance().GetData(id);
        return rule && !rule->isUniversal;
    });
}

void BattleHudControllerUI_R50::ShowFxWinningCondition(const std::string& text)
{
    // Without the prefab the rules go untold and the match starts as usual.
    if (!prb_WinningConditionFX) return;
    const Ref<SceneObject> banner = Instantiate(prb_WinningConditionFX);
    if (const Ref<WinningConditionFXController_R46> controller = banner->GetComponent<WinningConditionFXController_R46>())
        controller->ShowFxWinningCondition(text);
}
