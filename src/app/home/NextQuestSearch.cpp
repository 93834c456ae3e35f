// FightModeSelectController: which quest comes next, and how far the player has come.
#include "app/home/FightModeSelectController.h"

#include "app/home/MainMenuController.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKPVEProgressionData.h"
#include "app/profile/PlayerInfoScript.h"
#include "campaign/ChapterData.h"
#include "campaign/ChapterManager.h"
#include "campaign/CircuitTileCell.h"
#include "campaign/MapNodeTemplateData.h"
#include "campaign/QuestData.h"

static constexpr int kHardest = 2;

static Ptr<QuestData> Find(std::string_view id) { return QuestDataManager::Instance().GetData(id); }
static bool IsFirstInChapter(const Ptr<QuestData>& quest) { return quest && quest->ID.ends_with("01"); }

static Ptr<MapNodeTemplateData> MapOf(const Ptr<ChapterData>& chapter)
{
    return chapter && ChapterManager::Instance() ? ChapterManager::Instance()->GetChapterMapTemplateData(chapter->ID, 0) : nullptr;
}

// The node on which a quest stands, or none.
static Ptr<MapNodeClass> NodeOf(const QuestData& quest, const Ptr<ChapterData>& chapter)
{
    if (const Ptr<MapNodeTemplateData> map = MapOf(chapter))
        for (const auto& [id, node] : map->MapNodesAssignDict())
            if (node->NodeType == CylinderMapNodeType::Quest && node->qid == quest.ID) return node;
    return nullptr;
}

void FightModeSelectController::PopulateMapNodeData(const Ptr<ChapterData>& chapter)
{
    if (const Ptr<MapNodeTemplateData> map = MapOf(chapter)) map->LoadLayout();
}

bool FightModeSelectController::CheckMainPath(const QuestData& quest, const Ptr<ChapterData>& chapter)
{
    const Ptr<MapNodeClass> node = NodeOf(quest, chapter);
    if (!node) return true;
    const Ptr<MapNodeClass> registered = MapOf(chapter)->MapNodesAssignDict().Get(node->NodeIndex);
    return registered && registered->PathType == MapPathType::Main;
}

// The first quest of an open chapter at Normal is always open.
static void OpenFirstQuest(const Ptr<ChapterData>& chapter, const List<Ptr<QuestData>>& quests, int difficulty)
{
    LKPVEProgressionData& progress = PlayerInfoScript::Progress();
    Ptr<QuestData> first = quests.Find(&IsFirstInChapter);
    if (const Ptr<MapNodeTemplateData> map = first ? nullptr : MapOf(chapter))
        if (const Ptr<MapNodeClass> node = map->MapNodesAssignDict().Get("Q1")) first = Find(node->qid);
    if (first && difficulty == 0 && progress.ChapterUnlocked(0, chapter) && !progress.IsQuestUnlocked(0, first, chapter))
        progress.AddQuestToCompList(0, first, -1);
}

Ptr<QuestData> FightModeSelectController::FindWithoutAllStars(int difficulty)
{
    constexpr int kAllStars = 3;
    const Ptr<QuestData> first = Find(DefaultQuestID);
    if (!first || !first->Chapter()) return nullptr;
    for (const Ptr<ChapterData>& chapter : ChapterDataManager::Instance().GetChapterListByBookID(first->Chapter()->BookID())) {
        const List<Ptr<QuestData>> quests = chapter->QuestsWithDifficulty(difficulty);
        OpenFirstQuest(chapter, quests, difficulty); // or a new chapter would count as won
        for (const Ptr<QuestData>& quest : quests)
            if (int stars = 0; PlayerInfoScript::Progress().GetQuestStarCount(difficulty, quest, stars) && stars < kAllStars) return quest;
    }
    return nullptr;
}

// Another tour may have been played, or only looked at, where the road is still locked.
static int DifficultyOfNextMatch(int chosen)
{
    const Ptr<QuestData> first = Find(FightModeSelectController::DefaultQuestID);
    while (chosen > 0 && first && !PlayerInfoScript::Progress().IsChapterUnlocked(chosen, first->Chapter())) --chosen;
    for (int difficulty = chosen; difficulty <= kHardest; ++difficulty)
        if (FightModeSelectController::FindWithoutAllStars(difficulty)) return difficulty;
    return chosen;
}

FightModeSelectController::AtNextMatch::AtNextMatch()
    : chosen(PlayerInfoScript::Player().SelectedDifficulty),
      played(PlayerInfoScript::Player().GameDifficulty),
      difficulty(DifficultyOfNextMatch(chosen))
{
    LKPlayerData& player = PlayerInfoScript::Player();
    if (difficulty != chosen) player.SetGameDifficulty(player.SelectedDifficulty = difficulty);
}

FightModeSelectController::AtNextMatch::~AtNextMatch()
{
    PlayerInfoScript::Player().SelectedDifficulty = chosen;
    PlayerInfoScript::Player().SetGameDifficulty(played);
}

// The last match of all stays, for whoever wants to fight it again.
bool FightModeSelectController::IsRoadDone(const Ptr<QuestData>& next)
{
    int difficulty = PlayerInfoScript::Player().SelectedDifficulty, stars = 0;
    if (!PlayerInfoScript::Progress().GetQuestStarCount(difficulty, next, stars) || stars < 1) return false;
    while (difficulty <= kHardest && !FindWithoutAllStars(difficulty)) ++difficulty;
    return difficulty > kHardest;
}

// At the end of the road nothing follows the last match: there is still a star to win elsewhere. And whoever has just chosen a harder road
// begins it where it is open, not beside the match that was easier.
Ptr<QuestData> FightModeSelectController::FindNextQuest_R33()
{
    const Ptr<QuestData> next = FindNextOfLast();
    const int difficulty = PlayerInfoScript::Player().SelectedDifficulty;
    int stars = 0;
    const bool isOpen = next && PlayerInfoScript::Progress().GetQuestStarCount(difficulty, next, stars);
    const bool isWonEnd = next && next->IsBoss() && next->UnlockLeagueID().empty() && !(isOpen && stars < 1);
    const bool isTooHard = !isOpen && difficulty > 0;
    if (!next || (!isWonEnd && !isTooHard)) return next;
    const Ptr<QuestData> other = FindWithoutAllStars(difficulty);
    return other ? other : next;
}

// From the quest that was played last: itself while it has no star, then the next open one on the map. A boss that was beaten
// leads into the chapter that it opens.
Ptr<QuestData> FightModeSelectController::FindNextOfLast()
{
    LKPVEProgressionData& progress = PlayerInfoScript::Progress();
    Ptr<QuestData> start = Find(progress.LastActiveQuestMain.empty() ? DefaultQuestID : progress.LastActiveQuestMain);
    if (!start) return Find(DefaultQuestID);
    Ptr<ChapterData> chapter = start->Chapter();
    if (!chapter) return start;

    const int difficulty = PlayerInfoScript::Player().SelectedDifficulty;
    int stars = 0;
    progress.GetQuestStarCount(difficulty, start, stars);
    const bool goesOn = stars >= 1 && !start->IsBoss();
    if (stars >= 1 && start->IsBoss() && !start->UnlockLeagueID().empty()) {
        const Ptr<ChapterData> target = ChapterDataManager::Instance().GetData(start->UnlockLeagueID());
        if (target && (difficulty == 0 || progress.ChapterUnlocked(difficulty, target))) {
            chapter = target;
            if (const List<Ptr<QuestData>> quests = chapter->QuestsWithDifficulty(difficulty); !quests.empty())
                start = quests.Find(&IsFirstInChapter);
        }
    }

    const List<Ptr<QuestData>> quests = chapter->QuestsWithDifficulty(difficulty);
    PopulateMapNodeData(chapter);
    OpenFirstQuest(chapter, quests, difficulty);
    if (quests.empty()) return start;
    const int at = std::max(quests.FindIndex([&](const Ptr<QuestData>& quest) { return start && quest->ID == start->ID; }), 0);
    if (!CheckMainPath(*quests[size_t(at)], chapter)) return quests[size_t(at)];
    const int first = goesOn ? at + 1 : at, last = goesOn ? quests.Count() - 1 : at;
    for (int i = first; i <= last; ++i) {
        const Ptr<QuestData>& quest = quests[size_t(i)];
        if (progress.IsQuestUnlocked(difficulty, quest, chapter) && NodeOf(*quest, chapter)) return quest;
    }
    return start ? start : quests[0];
}

Ptr<QuestData> FightModeSelectController::FindFurthestQuest(const Ptr<ChapterData>& chapter)
{
    LKPVEProgressionData& progress = PlayerInfoScript::Progress();
    const int difficulty = chapter ? PlayerInfoScript::Player().GameDifficulty : 0;
    const Ptr<ChapterData> place = chapter ? chapter : progress.FindFurthestChapter(difficulty);
    if (!place) return nullptr;
    const List<Ptr<QuestData>> quests = place->QuestsWithDifficulty(difficulty);
    OpenFirstQuest(place, quests, difficulty);
    PopulateMapNodeData(place);
    Ptr<QuestData> furthest;
    for (const Ptr<QuestData>& quest : quests) {
        int stars = -1;
        progress.GetQuestStarCount(difficulty, quest, stars);
        if (stars <= 0 && progress.IsQuestUnlocked(difficulty, quest, place) && NodeOf(*quest, place) && CheckMainPath(*quest, place))
            furthest = quest;
    }
    return furthest ? furthest : quests.Find([](const Ptr<QuestData>& quest) { return quest->IsBoss(); });
}

// ---- Stars

std::string FightModeSelectController::GetTotalPVEStarProgression()
{
    StarProgress all;
    for (const auto& [book, chapters] : ChapterDataManager::Instance().BookDict()) {
        if (chapters.empty() || chapters[0]->QuestLine() != QuestLineEnum::Main || ChapterDataManager::IsFTUEChapter(*chapters[0]))
            continue;
        const Ptr<CircuitTileCell> cell = chapters[0]->GetCircuitTileCell();
        if (MainMenuController::Instance()) MainMenuController::Instance()->GetStarProgress(*cell);
        all.CurrentStars += cell->Progress.CurrentStars;
        all.TotalStars += cell->Progress.TotalStars;
    }
    return std::to_string(all.CurrentStars) + " / " + std::to_string(all.TotalStars);
}

float FightModeSelectController::GetLeagueProgress(const List<Ptr<ChapterData>>& chapters, int& total, int& complete)
{
    total = chapters.Count();
    complete = int(std::count_if(chapters.begin(), chapters.end(),
        [](const Ptr<ChapterData>& chapter) { return PlayerInfoScript::Progress().IsLeagueCompleteAll(chapter, 0); }));
    return total ? float(complete) / float(total) : 0;
}
