/*
 * Tells the player which winning conditions and scoring rules apply to the match, then goes away.
 * PushRoutine fills the screen before it is pushed; filling also starts the timer that will
 * dismiss it. The timer, the button and an upward swipe meet in Dismiss, which lets the first of
 * them through, and Leave plays the exit and closes.
 */
#include "battle/hud/StipulationInMatchOverlayScript_r49.h"

#include "app/profile/GameStateData.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/hud/InMatch_Overlay_Rule_Row_Script_r49.h"
#include "battle/rules/BattleScore.h"
#include "battle/rules/BattleScoreData.h"
#include "campaign/Chapter_R46.h"
#include "campaign/ChapterProgress_R46.h"
#include "campaign/PVEManager_R46.h"
#include "campaign/PVEUtils_R46.h"
#include "campaign/QuestData.h"
#include "core/EngineExtensions.h"
#include "core/ZQXLocalization.h"
#include "engine/animation/Animator.h"
#include "engine/core/Text.h"
#include "engine/ui/Image.h"
#include "engine/ui/LayoutGroup.h"
#include "ui/TemplateParts.h"
#include "ui/text/ZQXText.h"

static constexpr double kReading = 5, kLeaving = 0.2; // seconds
static constexpr float kTitleRises = 10;              // above a subtitle

DESCRIBE(StipulationInMatchOverlayScript_r49)
{
    TEMPLATE("Prefabs/frontEnd_Stipulation_InMatch_Overlay_r49");
    FIELDS(titleLbl, subTitleLbl, grid, rowTemplate, animator, bg_Frame)
    BUTTONS(Dismiss)
}
DESCRIBE(SwipeDetectionScript_r49) { FIELDS(popupScript) }

Routine StipulationInMatchOverlayScript_r49::PushRoutine(Ptr<ScreenInfo> info)
{
    Populate();
    return UIScreen::PushRoutine(info);
}

// Draws on two sources, the active quest and the quest in the book; either may be null and then
// adds nothing. The order of adding is the order in the subtitle.
List<std::string> StipulationInMatchOverlayScript_r49::GetWinConditions()
{
    List<std::string> texts;
    if (const Ptr<QuestData> quest = PlayerInfoScript::State().CurrentActiveQuest) {
        if (quest->ListSubMatchType().Contains(SpecialSubMatchType::Survival))
            texts.Add(ZQXLocalization::Get("!!R46_START_MATCH_BANNER_SURVIVAL"));
        if (quest->MatchType() == SpecialMatchType::TagTeam && quest->WinType() == "All_SS")
            texts.Add(ZQXLocalization::Get("!!R46_START_MATCH_BANNER_DEFEAT_ALL"));
    }
    const Ptr<Quest_R46> inBook = PlayerInfoScript::Books().currentQuest;
    if (inBook && inBook->Persistency == 1) texts.Add(ZQXLocalization::Get("!!R46_START_MATCH_BANNER_PERSISTENT"));
    return texts;
}

bool StipulationInMatchOverlayScript_r49::IsScoringMatch(std::string_view winCondition, const Ptr<Chapter_R46>& chapter)
{
    // Conditions arrive as finished texts, so the survival one is recognised by comparing it with
    // the same localized text; the empty check keeps blank texts from matching each other.
    return !winCondition.empty() && winCondition == ZQXLocalization::Get("!!R46_START_MATCH_BANNER_SURVIVAL") && chapter &&
           chapter->isScoringMatch();
}

void StipulationInMatchOverlayScript_r49::Populate()
{
    m_wait = StartRoutine(GoByItself());
    const Ptr<Chapter_R46> chapter = PlayerInfoScript::Books().currentChapter;
    List<std::string> conditions = GetWinConditions();
    for (std::string& text : conditions)
        if (IsScoringMatch(text, chapter)) text = ZQXLocalization::Get("!!R49_MAP_TILE_SCORING_MATCH");
    Switch(subTitleLbl, !conditions.empty());
    Write(subTitleLbl, JoinTexts(conditions, " - "));
    // The shift is added to the present position, so filling the same screen twice would raise the
    // title by 20.
    if (!conditions.empty() && titleLbl) EngineExtensions::AddLocalPositionY(titleLbl->GetTransform(), kTitleRises);
    if (!chapter || !grid) return;

    const Ptr<ChapterProgress_R46> progress =
        PVEUtils_R46::GetChapterProgressById(chapter->ChapterID, PlayerInfoScript::Player().GameDifficulty);
    const auto boosts = progress ? progress->ScoreBoostByEnforcers() : Map<std::string, BoostByEnforcer>();
    List<Ptr<BattleScoreItem>> rules;
    for (const std::string& id : chapter->ScoringRules) {
        const Ptr<BattleScoreData> row = BattleScoreDataManager::Instance().GetData(id);
        if (!row || row->isUniversal) continue;
        const BoostByEnforcer boost = boosts.Get(row->ID);
        rules.Add(New<BattleScoreItem>(row, boost.boost, boost.wrestlers));
    }
    if (rules.empty()) return;
    // Rounds up: if MAX_RULE_IN_ONE_ROW were 4, then 4 rules would give 1 and 7 would give (7 + 3)
    // / 4 = 2.
    grid->SetConstraintCount(rules.size() <= MAX_RULE_IN_ONE_ROW ? 1 : int((rules.size() + MAX_RULE_IN_ONE_ROW - 1) / MAX_RULE_IN_ONE_ROW));
    // The min keeps the split inside the list: when the rules fit in one row it is the end, and
    // the second row is not made.
    const auto split = rules.begin() + long(std::min(rules.size(), MAX_RULE_IN_ONE_ROW));
    AddRuleRow({rules.begin(), split}, true);
    if (split != rules.end()) AddRuleRow({split, rules.end()}, false);
}

void StipulationInMatchOverlayScript_r49::AddRuleRow(const List<Ptr<BattleScoreItem>>& rules, bool isFirstRow)
{
    const Ref<SceneObject> row = EngineExtensions::InstantiateAsChild(Ref<SceneObject>(&grid->GetObject()), rowTemplate);
    if (const Ref<InMatch_Overlay_Rule_Row_Script_r49> script = row ? row->GetComponent<InMatch_Overlay_Rule_Row_Script_r49>() : nullptr)
        script->Populate(rules, isFirstRow);
}

// ---- Going

Routine StipulationInMatchOverlayScript_r49::GoByItself()
{
    co_await Seconds(kReading);
    Dismiss();
}

void StipulationInMatchOverlayScript_r49::Dismiss()
{
    // The exchange returns the old value, so the first call goes on and later ones stop here; the
    // exit runs once even if a swipe and the timer coincide.
    if (std::exchange(m_isLeaving, true)) return;
    StartRoutine(Leave());
    // Comes last, because the timer itself may have called Dismiss, and then this stops the very
    // routine that is running it.
    m_wait.Stop();
}

Routine StipulationInMatchOverlayScript_r49::Leave()
{
    if (animator) animator->Play("AN_MatchOverlay_Dismiss");
    if (bg_Frame) bg_Frame->SetCatchesTouches(false);
    co_await Seconds(kLeaving);
    Close();
}

SwipeDetectionScript_r49::DraggedDirection SwipeDetectionScript_r49::GetDragDirection(Vector2 way)
{
    // A tie goes to the vertical: (30, 30) is Up. No movement gives Down, so a drag that ends
    // where it began does not dismiss.
    if (std::abs(way.x) > std::abs(way.y)) return way.x > 0 ? DraggedDirection::Right : DraggedDirection::Left;
    return way.y > 0 ? DraggedDirection::Up : DraggedDirection::Down;
}

void SwipeDetectionScript_r49::OnEndDrag(PointerEvent& event)
{
    if (GetDragDirection(event.position - event.pressPosition) == DraggedDirection::Up) SwipeUpEvent();
}

void SwipeDetectionScript_r49::SwipeUpEvent()
{
    if (popupScript) popupScript->Dismiss();
}
