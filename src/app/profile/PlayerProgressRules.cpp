// LKPVEProgressionData: what is unlocked, complete or new in the campaign.
#include "app/profile/LKPVEProgressionData.h"

#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "campaign/Book_R46.h"
#include "campaign/BookProgress_R46.h"
#include "campaign/ChapterData.h"
#include "campaign/PVEUtils_R46.h"
#include "campaign/QuestData.h"
#include "core/TFUtils.h"
#include "data/MiscParams.h"
#include "engine/core/Json.h"
#include "engine/system/Preferences.h"
#include "events/missions/GameAchievementData.h"
#include "store/vip/VIPFunctionData.h"

using ChapterPtr = LKPVEProgressionData::ChapterPtr;
using QuestPtr = LKPVEProgressionData::QuestPtr;

static constexpr std::string_view kTime = "ts"; // of the last result in a chapter
static constexpr int kNormal = 0, kHard = 1, kHell = 2;

static bool IsOneOf(QuestLineEnum line, std::initializer_list<QuestLineEnum> lines)
{
    return std::find(lines.begin(), lines.end(), line) != lines.end();
}

// ---- Chapters that are open

bool LKPVEProgressionData::IsChapterUnlocked(int difficulty, ChapterPtr chapter) const
{
    if (!chapter) return false;
    if (chapter->IsTicketedEventR46() && difficulty <= kHell) {
        const Ptr<BookProgress_R46> book = PVEUtils_R46::GetBookProgress();
        return difficulty <= kNormal || ChapterData::IsOpenedByVip(difficulty) ||
               (book && book->IsChapterUnlocked(difficulty, chapter->ID));
    }
    if (chapter->IsFightCard() || chapter->isChallengeChapter()) return true;
    if (!chapter->IsUnlocked(difficulty)) return false;

    using enum QuestLineEnum;
    const bool isOpenedByServer = NormalCheckIsLeagueUnlocked(difficulty, chapter);
    const bool needsStars = (difficulty == kHard || difficulty == kHell) &&
                            IsOneOf(chapter->QuestLine(), {Main, Special, Event, Recurrent, Daily, PremiumRecurrent});
    if (!needsStars) return isOpenedByServer;
    if (difficulty == kHell && ChapterData::IsOpenedByVip(kHell)) return isOpenedByServer || NormalCheckIsLeagueUnlocked(kNormal, chapter);

    // The difficulty below has to have all its stars, whatever the server has opened.
    int total = 0, current = 0;
    ChapterQuestCompRate(difficulty - 1, chapter, total, current);
    if (!NormalCheckIsLeagueUnlocked(difficulty - 1, chapter) || current >= total) return isOpenedByServer;
    return difficulty == kHard && PlayerInfoScript::Player().HasFunction(VIPFunctionType::PvEHardModeAlwaysUnlocked);
}
bool LKPVEProgressionData::IsChapterUnlocked(int difficulty, std::string_view chapterId) const
{
    return IsChapterUnlocked(difficulty, ChapterDataManager::Instance().GetData(chapterId));
}

static List<Ptr<QuestData>> QuestsOf(ChapterPtr chapter, int difficulty)
{
    return chapter ? chapter->QuestsWithDifficulty(difficulty) : List<Ptr<QuestData>>();
}

float LKPVEProgressionData::ChapterQuestCompRate(int difficulty, ChapterPtr chapter, int& total, int& current) const
{
    const List<Ptr<QuestData>> quests = QuestsOf(chapter, difficulty);
    total = MiscParams::Instance().QuestResultStarCount * quests.Count();
    current = 0;
    for (const Ptr<QuestData>& quest : quests) current += std::max(0, GetQuestStarCount(GetQuestDictObject(difficulty, quest, chapter)));
    return total ? float(current) / float(total) : 0;
}
float LKPVEProgressionData::ChapterQuestClearNodeRate(int difficulty, ChapterPtr chapter, int& total, int& current) const
{
    const List<Ptr<QuestData>> quests = QuestsOf(chapter, difficulty);
    total = quests.Count();
    current = 0;
    for (const Ptr<QuestData>& quest : quests) current += GetQuestStarCount(GetQuestDictObject(difficulty, quest, chapter)) > 0;
    return total ? float(current) / float(total) : 0;
}

// ---- Chapters that are complete. Those of the main line never count as that.

static Value CompletedList(const Value& tree, int difficulty, ChapterPtr chapter, bool add)
{
    if (!chapter || chapter->QuestLine() == QuestLineEnum::Main) return {};
    const Value line = LKPVEProgressionData::GetTargetObject(tree, NameOf(chapter->QuestLine()), add);
    return LKPVEProgressionData::GetTargetObject(
        LKPVEProgressionData::GetTargetObject(line, std::to_string(difficulty), add), LKPVEProgressionData::COMPLETED_LIST_KEY, add);
}
void LKPVEProgressionData::AddLeagueToCompList(int difficulty, ChapterPtr chapter)
{
    if (const Value completed = CompletedList(MapNodeStatus, difficulty, chapter, true))
        completed.Set(chapter->ID, TFUtils::LoadInt(completed, chapter->ID, 0) + 1);
}
bool LKPVEProgressionData::IsLeagueComplete(int difficulty, ChapterPtr chapter) const
{
    const Value completed = CompletedList(MapNodeStatus, difficulty, chapter, false);
    return completed && completed.Contains(chapter->ID);
}
bool LKPVEProgressionData::IsLeagueCompleteAllDifficulties(ChapterPtr chapter) const
{
    if (!chapter || chapter->Quests().empty()) return false;
    for (int difficulty = 0; difficulty < MiscParams::Instance().DifficultyTypeCount; ++difficulty)
        if (!chapter->QuestsWithDifficulty(difficulty).empty() && !IsLeagueComplete(difficulty, chapter)) return false;
    return true;
}

// ---- Results

void LKPVEProgressionData::AddUnlockedLeague(int difficulty, ChapterPtr chapter)
{
    if (GetChapterDictInStatusList(difficulty, chapter, true)) GameAchievementDataDataManager::Instance().CheckLeagueProgressAchievement();
}
void LKPVEProgressionData::AddUnlockedChapter(int difficulty, std::string_view chapterId)
{
    AddUnlockedLeague(difficulty, ChapterDataManager::Instance().GetData(chapterId));
}

void LKPVEProgressionData::AddQuestToCompList(int difficulty, std::string_view questId, int stars)
{
    AddQuestToCompList(difficulty, QuestDataManager::Instance().GetDataWithDifficulty(questId, difficulty), stars);
}

void LKPVEProgressionData::AddQuestToCompList(int difficulty, QuestPtr quest, int stars)
{
    const Ptr<ChapterData> chapter = quest ? quest->Chapter() : nullptr;
    if (!chapter) return;
    const Value node = GetQuestDictInStatusList(difficulty, quest, true);
    GetChapterStatusObjects(difficulty, chapter).Set(kTime, int64_t(TFUtils::EpochTimeUint()));
    if (!node.Contains(STAR_COUNT_KEY) || GetQuestStarCount(node) < stars) node.Set(STAR_COUNT_KEY, stars);

    int total = 0, current = 0;
    const bool hasAllStars = ChapterQuestCompRate(difficulty, chapter, total, current) >= 1;
    const int next = difficulty + 1;
    const MiscParams& settings = MiscParams::Instance();
    if (stars >= 0 && hasAllStars && next < settings.DifficultyTypeCount && !IsChapterUnlocked(next, chapter) &&
        settings.CanLeagueUnlock(next, chapter)) {
        AddUnlockedLeague(next, chapter);
        AddLeagueToNewList(next, chapter, NEW_LABEL_KEY, 1);
        SetUnlockFeature(UNLOCK_DIFFICULTY_KEY, chapter->ID, std::to_string(next));
    }
    if (stars > 0) {
        const Ptr<ChapterData> following = ChapterDataManager::Instance().GetData(quest->UnlockLeagueID());
        if (following && !IsChapterUnlocked(difficulty, following)) {
            AddUnlockedLeague(difficulty, following);
            AddLeagueToNewList(difficulty, following, NEW_LABEL_KEY, 1);
            const bool isNewBook = !following->BookID().empty() && !chapter->BookID().empty() && following->BookID() != chapter->BookID();
            if (isNewBook) SetUnlockFeature(UNLOCK_BOOK_KEY, following->BookID(), "1");
            else SetUnlockFeature(UNLOCK_LEAGUE_KEY, following->ID, "1");
        }
        using enum QuestLineEnum;
        if (hasAllStars && IsOneOf(chapter->QuestLine(), {Special, Event, Recurrent})) AddLeagueToCompList(difficulty, chapter);
        if (chapter->QuestLine() == Daily && ChapterQuestClearNodeRate(difficulty, chapter, total, current) >= 1) {
            AddLeagueToCompList(difficulty, chapter);
            if (IsLeagueCompleteAllDifficulties(chapter)) SetUnlockFeature(CLEAR_DAILY_LEAGUE_KEY, chapter->ID, "1");
        }
    }
    GameAchievementDataDataManager::Instance().CheckLeagueProgressAchievement();
}

// ---- Labels of what is new

static void AddLabel(const Value& node, std::string_view key, int value)
{
    if (node.IsMap() && !node.Contains(key)) node.Set(key, value);
}
static void RemoveLabel(const Value& node, std::string_view key)
{
    if (node.IsMap()) node.Map().Remove(key);
}

void LKPVEProgressionData::AddLeagueToNewList(int difficulty, ChapterPtr chapter, std::string_view key, int value)
{
    AddLabel(GetChapterDictInNewList(difficulty, chapter, true), key, value);
}
void LKPVEProgressionData::AddLeagueToNewList(int difficulty, std::string_view chapterId, std::string_view key, int value)
{
    AddLeagueToNewList(difficulty, ChapterDataManager::Instance().GetData(chapterId), key, value);
}
void LKPVEProgressionData::AddQuestToNewList(int difficulty, QuestPtr quest, std::string_view key, int value)
{
    AddLabel(GetQuestDictInNewList(difficulty, quest, true), key, value);
}
void LKPVEProgressionData::AddQuestToNewList(int difficulty, std::string_view questId)
{
    AddQuestToNewList(difficulty, QuestDataManager::Instance().GetDataWithDifficulty(questId, difficulty), NEW_LABEL_KEY, 1);
}
void LKPVEProgressionData::RemoveQuestFromNewList(int difficulty, QuestPtr quest, std::string_view key)
{
    RemoveLabel(GetQuestDictInNewList(difficulty, quest, false), key);
}
void LKPVEProgressionData::RemoveLeagueFromNewList(int difficulty, ChapterPtr chapter, std::string_view key)
{
    RemoveLabel(GetChapterDictInNewList(difficulty, chapter, false), key);
}
void LKPVEProgressionData::ClearAllFlagInChapter(std::string_view key, int difficulty, ChapterPtr chapter)
{
    const Value node = GetChapterDictInNewList(difficulty, chapter, false);
    if (node.IsMap())
        for (const auto& [id, quest] : node.Map()) RemoveLabel(quest, key);
}

static Value LabelsOf(const Value& tree, int difficulty, std::string_view questLine, std::string_view id)
{
    const Value line = LKPVEProgressionData::GetTargetObject(tree, questLine, true);
    return LKPVEProgressionData::GetTargetObject(LKPVEProgressionData::GetTargetObject(line, std::to_string(difficulty), true), id, true);
}
void LKPVEProgressionData::AddLeagueToNewListWithKey(
    int difficulty, std::string_view questLine, std::string_view id, std::string_view key, int value)
{
    AddLabel(LabelsOf(NewLabelStatus, difficulty, questLine, id), key, value);
}
bool LKPVEProgressionData::IsKeyExistInNewList(int difficulty, std::string_view questLine, std::string_view id, std::string_view key)
{
    return LabelsOf(NewLabelStatus, difficulty, questLine, id).Contains(key);
}
void LKPVEProgressionData::RemoveKeyInNewList(int difficulty, std::string_view questLine, std::string_view id, std::string_view key)
{
    RemoveLabel(LabelsOf(NewLabelStatus, difficulty, questLine, id), key);
}

// ---- What the map unlocks before the player's eyes

void LKPVEProgressionData::SetUnlockFeature(std::string_view type, std::string_view feature, std::string_view value)
{
    GetTargetObject(GetTargetObject(NewLabelStatus, SHOW_UNLOCK_SEQ, true), type, true).Set(feature, value);
}
std::string LKPVEProgressionData::GetUnlockFeature(std::string_view type, std::string& value) const
{
    const Value features = GetTargetObject(GetTargetObject(NewLabelStatus, SHOW_UNLOCK_SEQ, false), type, false);
    if (!features.IsMap() || features.Map().empty()) return {};
    value = features.Map().ValueAt(0).Text();
    return features.Map().KeyAt(0);
}
std::string LKPVEProgressionData::GetUnlockFeature(std::string_view type) const
{
    std::string value;
    return GetUnlockFeature(type, value);
}
void LKPVEProgressionData::RemoveUnlockFeature(std::string_view type, std::string_view feature)
{
    RemoveLabel(GetTargetObject(GetTargetObject(NewLabelStatus, SHOW_UNLOCK_SEQ, false), type, false), feature);
}
bool LKPVEProgressionData::ClearAllUnlockFeatures(std::string_view type)
{
    const Value features = GetTargetObject(GetTargetObject(NewLabelStatus, SHOW_UNLOCK_SEQ, false), type, false);
    if (!features.IsMap() || features.Map().empty()) return false;
    features.Map().clear();
    return true;
}
void LKPVEProgressionData::ClearAllUnlockFeatures()
{
    bool hasCleared = false;
    for (std::string_view type : {UNLOCK_BOOK_KEY, UNLOCK_LEAGUE_KEY, CLEAR_DAILY_LEAGUE_KEY, UNLOCK_DIFFICULTY_KEY})
        hasCleared |= ClearAllUnlockFeatures(type);
    if (hasCleared) PlayerInfoScript::Instance()->SaveLK();
}

// ---- Chapters that stay for a limited time

template <class Call>
static void ForLimitedTimeChapters(const Value& tree, Call&& call)
{
    for (int difficulty = 0; difficulty < MiscParams::Instance().DifficultyTypeCount; ++difficulty) {
        for (QuestLineEnum line : {QuestLineEnum::Daily, QuestLineEnum::Recurrent, QuestLineEnum::Event}) {
            const Value chapters = LKPVEProgressionData::GetTargetObject(
                LKPVEProgressionData::GetTargetObject(tree, NameOf(line), false), std::to_string(difficulty), false);
            if (chapters.IsMap()) call(chapters.Map());
        }
    }
}

void LKPVEProgressionData::ClearLimitedTimeChapterProgress()
{
    static constexpr int64_t kSixDays = 6 * 86400;
    const int64_t now = TFUtils::EpochTimeUint();
    ForLimitedTimeChapters(MapNodeStatus, [&](ValueMap& chapters) {
        List<std::string> old;
        for (const auto& [id, node] : chapters) {
            const Ptr<ChapterData> chapter = id == COMPLETED_LIST_KEY ? nullptr : ChapterDataManager::Instance().GetData(id);
            if (!chapter) continue;
            const Value time = GetTargetObject(node, kTime, false);
            if (!chapter->Active() || (time.IsNumber() && now - time.To<int64_t>() > kSixDays)) old.Add(id);
        }
        for (const std::string& id : old) chapters.Remove(id);
    });
}
void LKPVEProgressionData::Debug_ClearAllLimitedTimeLeagueProgress()
{
    ForLimitedTimeChapters(MapNodeStatus, [](ValueMap& chapters) { chapters.clear(); });
}
void LKPVEProgressionData::Debug_RemoveQuestFromCompList(int difficulty, QuestPtr quest)
{
    if (quest) RemoveLabel(GetChapterStatusObjects(difficulty, quest->Chapter()), quest->ID);
}

// ---- The main line: from each chapter its last fight leads on to the next

static Ptr<QuestData> BossOf(ChapterPtr chapter)
{
    return chapter->Quests().Find([](const Ptr<QuestData>& quest) { return quest->IsBoss(); });
}
static Ptr<QuestData> LastFightOf(ChapterPtr chapter)
{
    const Ptr<QuestData> boss = BossOf(chapter);
    return boss ? boss : chapter->Quests().back();
}
static List<Ptr<ChapterData>> MainChapters()
{
    List<Ptr<ChapterData>> chapters;
    const Ptr<QuestData> first = QuestDataManager::Instance().GetData(LKPVEProgressionData::kFirstQuest);
    Ptr<ChapterData> chapter = first ? first->Chapter() : nullptr;
    while (chapter && !chapter->Quests().empty() && !chapters.Contains(chapter)) { // a chain that loops ends at its first repeat
        chapters.Add(chapter);
        chapter = ChapterDataManager::Instance().GetData(LastFightOf(chapter)->UnlockLeagueID());
    }
    return chapters;
}

Ptr<ChapterData> LKPVEProgressionData::FindFurthestChapter(int difficulty) const
{
    const List<Ptr<ChapterData>> chapters = MainChapters();
    if (chapters.empty()) return ChapterDataManager::Instance().GetData(int(0));
    Ptr<ChapterData> furthest = chapters[0];
    for (const Ptr<ChapterData>& chapter : chapters) {
        if (difficulty == kNormal) {
            furthest = chapter;
            int stars = 0;
            GetQuestStarCount(kNormal, LastFightOf(chapter), stars);
            if (stars < 1) break;
        } else if (IsChapterUnlocked(difficulty, chapter)) {
            furthest = chapter;
        }
    }
    return furthest;
}

Ptr<QuestData> LKPVEProgressionData::FindLastQuest(int difficulty) const
{
    const List<Ptr<ChapterData>> chapters = MainChapters();
    const bool hasEnd = !chapters.empty() && std::ranges::all_of(chapters, [](ChapterPtr chapter) { return bool(BossOf(chapter)); });
    return hasEnd ? BossOf(chapters.back()) : QuestDataManager::Instance().GetData(kFirstQuest);
}

// ---- Books that the player has not looked at, as noted on this device

static constexpr std::string_view kViewed = ChapterData::kViewedPreference, kToursSeen = "LimitedTimeTourButtonCheck",
                                  kGauntletsSeen = "GauntletBlitzCheck";

static List<Ptr<ChapterData>> ActiveEvents() { return ChapterDataManager::Instance().GetActiveLTEEvents(true, HomeHubType::None); }
static Value ReadMap(std::string_view preference)
{
    Value map = Json::Parse(Preferences::GetText(preference));
    return map.IsMap() ? map : Value(ValueMap());
}

bool LKPVEProgressionData::HasNewTheRoadBook() const
{
    if (Preferences::GetText(kViewed).empty()) return true;
    const Value viewed = ReadMap(kViewed);
    for (const auto& [book, chapters] : ChapterDataManager::Instance().BookDict()) {
        const Ptr<ChapterData> first = chapters.empty() ? nullptr : chapters[0];
        if (first && first->QuestLine() == QuestLineEnum::Main && !ChapterDataManager::IsFTUEChapter(*first) && ChapterUnlocked(0, first) &&
            !viewed.Contains(first->ID))
            return true;
    }
    return false;
}
bool LKPVEProgressionData::HasNewLTEBook(std::string_view chapterId) const
{
    if (Preferences::GetText(kViewed).empty()) return true;
    const Value viewed = ReadMap(kViewed);
    if (!chapterId.empty()) return !viewed.Contains(chapterId);
    return ActiveEvents().Any([&](const Ptr<ChapterData>& chapter) { return !viewed.Contains(chapter->ID); });
}

bool LKPVEProgressionData::DidViewLTTBook()
{
    const Value seen = Json::Parse(Preferences::GetText(kToursSeen));
    if (!seen.IsList()) return false;
    return !ActiveEvents().Any([&](const Ptr<ChapterData>& chapter) { return !seen.List().Contains(Value(chapter->ID)); });
}
void LKPVEProgressionData::UserViewedLTTBook()
{
    ValueList seen;
    for (const Ptr<ChapterData>& chapter : ActiveEvents()) seen.push_back(chapter->ID);
    Preferences::SetText(kToursSeen, Json::Write(seen));
}
bool LKPVEProgressionData::DidViewGautletBlitz(std::string_view groupId)
{
    return !groupId.empty() && ReadMap(kGauntletsSeen).Contains(groupId);
}
void LKPVEProgressionData::UserViewedGautletBlitz(const std::string& groupId, int64_t endTime)
{
    if (groupId.empty()) return;
    ValueMap seen;
    const Value before = ReadMap(kGauntletsSeen);
    for (const auto& [id, end] : before.Map())
        if (end.To<int64_t>() >= TFUtils::EpochTimeUint()) seen.Set(id, end);
    if (!seen.Contains(groupId)) seen.Set(groupId, endTime);
    Preferences::SetText(kGauntletsSeen, Json::Write(seen));
}
