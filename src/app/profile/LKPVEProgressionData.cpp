#include "app/profile/LKPVEProgressionData.h"

#include "app/home/BadgingSystemManager_R48.h"
#include "app/profile/GameStateData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/startup/SceneFlowManager.h"
#include "app/startup/SpindleStartUpScene.h"
#include "campaign/CampaignRequests.h"
#include "campaign/ChapterData.h"
#include "campaign/QuestData.h"
#include "core/TFUtils.h"
#include "engine/core/Guard.h"
#include "events/contests/superstars/CSSTourDataBase_R48.h"
#include "net/ICMultiplayer.h"
#include "net/RequestBuilder.h"
#include "pvp/cards/FightCardManager.h"
#include "superstars/model/WrestlerMaps.h"

static constexpr std::string_view kFighters = "wrestler_ids", kTalent = "total_talent", kDamage = "opponent_damage",
                                  kWinners = "winner_ids", kClaimedCSS = "ClaimedCSS";
static constexpr std::string_view kDifficulties[] = {"normal", "hard", "hell"};

using ChapterPtr = LKPVEProgressionData::ChapterPtr;
using QuestPtr = LKPVEProgressionData::QuestPtr;

// ---- Look-ups

Value LKPVEProgressionData::GetTargetObject(const Value& node, std::string_view key, bool add)
{
    if (!node.IsMap()) return {};
    if (const Value* value = node.Find(key)) return *value;
    if (!add) return {};
    Value made = ValueMap();
    node.Set(key, made);
    return made;
}

Value LKPVEProgressionData::GetChapterDict(const Value& tree, int difficulty, ChapterPtr chapter, bool autoadd)
{
    if (!chapter) return {};
    const Value line = GetTargetObject(tree, NameOf(chapter->QuestLine()), autoadd);
    return GetTargetObject(GetTargetObject(line, std::to_string(difficulty), autoadd), chapter->ID, autoadd);
}
Value LKPVEProgressionData::GetQuestDictIn(const Value& tree, int difficulty, QuestPtr quest, bool autoadd)
{
    return quest ? GetTargetObject(GetChapterDict(tree, difficulty, quest->Chapter(), autoadd), quest->ID, autoadd) : Value();
}

Value LKPVEProgressionData::GetQuestDictObject(int difficulty, QuestPtr quest, ChapterPtr chapter) const
{
    return quest ? GetTargetObject(GetChapterStatusObjects(difficulty, chapter), quest->ID, false) : Value();
}
bool LKPVEProgressionData::IsQuestUnlocked(int difficulty, QuestPtr quest, ChapterPtr chapter) const
{
    return quest && bool(GetQuestDictObject(difficulty, quest, chapter ? chapter : quest->Chapter()));
}
int LKPVEProgressionData::GetQuestStarCount(const Value& node) { return node.IsMap() ? TFUtils::LoadInt(node, STAR_COUNT_KEY, 0) : 0; }
bool LKPVEProgressionData::GetQuestStarCount(int difficulty, QuestPtr quest, int& stars) const
{
    const Value node = GetQuestDictInStatusList(difficulty, quest, false);
    stars = node ? GetQuestStarCount(node) : -1;
    return bool(node);
}
int LKPVEProgressionData::CountNeverPlayedQuestInLeague(int difficulty, ChapterPtr chapter) const
{
    const Value quests = GetChapterStatusObjects(difficulty, chapter);
    int count = 0;
    if (quests.IsMap())
        for (const auto& [id, quest] : quests.Map()) count += IsQuestUnlocked(quest) && GetQuestStarCount(quest) < 0;
    return count;
}

static Value ToValue(const List<std::string>& texts)
{
    ValueList list;
    for (const std::string& text : texts) list.push_back(text);
    return list;
}
List<std::string> LKPVEProgressionData::GetFightCardWrestlerList(int difficulty, ChapterPtr chapter) const
{
    const Value node = GetChapterStatusObjects(difficulty, chapter);
    return node ? TFUtils::TryLoadList<std::string>(node, kFighters).value_or(List<std::string>()) : List<std::string>();
}
void LKPVEProgressionData::SetFightCardWrestlerList(int difficulty, ChapterPtr chapter, const List<std::string>& ids)
{
    const Value node = GetChapterStatusObjects(difficulty, chapter);
    if (!node) return;
    if (ids.empty()) node.Map().Remove(kFighters);
    else node.Set(kFighters, ToValue(ids));
}
int LKPVEProgressionData::GetFightCardLockedTotalTalent(int difficulty, ChapterPtr chapter) const
{
    const Value node = GetChapterStatusObjects(difficulty, chapter);
    return node ? TFUtils::LoadInt(node, kTalent, 0) : 0;
}
void LKPVEProgressionData::ClearFightCardLockedTotalTalent(int difficulty, ChapterPtr chapter)
{
    const Value node = GetChapterStatusObjects(difficulty, chapter);
    if (node && node.Contains(kTalent)) node.Set(kTalent, 0);
}

bool LKPVEProgressionData::GetQuestCSSClaimed(int difficulty, QuestPtr quest, int& timestamp) const
{
    const Value node = GetQuestDictInStatusList(difficulty, quest, false);
    timestamp = node ? TFUtils::LoadInt(node, kClaimedCSS, -1) : -1;
    return bool(node);
}
void LKPVEProgressionData::SetQuestCSSClaimed(int difficulty, QuestPtr quest, int timestamp)
{
    if (quest && quest->GetCSSTourData()) SetIntToTargetObject(GetQuestDictInStatusList(difficulty, quest, false), kClaimedCSS, timestamp);
}
void LKPVEProgressionData::SetIntToTargetObject(const Value& node, std::string_view key, int value)
{
    if (node.IsMap()) node.Set(key, value);
}

std::string_view LKPVEProgressionData::GetDifficultyKey(int difficulty)
{
    return difficulty >= 0 && difficulty < 3 ? kDifficulties[difficulty] : "";
}
static int DifficultyOf(std::string_view key) // -1 for an unknown one
{
    const auto* found = std::find(std::begin(kDifficulties), std::end(kDifficulties), key);
    return found == std::end(kDifficulties) ? -1 : int(found - kDifficulties);
}

std::string LKPVEProgressionData::GetDictHeadingFromLeague(std::string_view chapterId)
{
    const Ptr<ChapterData> chapter = ChapterDataManager::Instance().GetData(chapterId);
    return NameOf(chapter ? chapter->QuestLine() : QuestLineEnum::Main);
}
std::string LKPVEProgressionData::GetDictHeading(std::string_view bookId, const Value& book)
{
    const Value difficulties = GetTargetObject(book, "difficulties", false);
    if (difficulties.IsMap())
        for (const auto& [key, record] : difficulties.Map())
            if (const Value leagues = GetTargetObject(record, "leagues", false); leagues.IsMap() && !leagues.Map().empty())
                return GetDictHeadingFromLeague(leagues.Map().KeyAt(0));
    return std::string(bookId);
}

void LKPVEProgressionData::DeserializeQuestProgression(const Value& document)
{
    if (const Value labels = GetTargetObject(document, "QuestNewStatus-" + std::string(MapStatusDataVersion), false); labels.IsMap())
        NewLabelStatus = labels;
}
void LKPVEProgressionData::DeserializeCompletedMapNodes(List<std::string>& items, const Value& list)
{
    List<std::string> read;
    for (const Value& item : list.List()) read.Add(item.To<std::string>());
    items = std::move(read);
}

// ---- The server's record: books, difficulties, chapters ("leagues"), quests

bool LKPVEProgressionData::IsAwaited()
{
    return SpindleStartUpScene::HasInstance() && SpindleStartUpScene::Instance()->ShouldWaitForPVEData;
}

void LKPVEProgressionData::RefreshPVEProgress(Callback<bool, const Value&> callback)
{
    Multiplayer::ExecuteWithBlocking(Multiplayer::GetPVEProgress(std::move(callback)));
}

void LKPVEProgressionData::DeserializePVEProgress(const Value& record)
{
    MapNodeStatus = ValueMap();
    StarDailyTour.clear();
    pveAmbushData.clear();
    UpdatePVEProgress(record);
}

static void ReadLast(const Value& record, std::string_view key, std::string& quest)
{
    const Value* list = record.Find(key);
    if (list && list->IsList() && !list->List().empty()) quest = list->List().back().To<std::string>();
}

void LKPVEProgressionData::UpdatePVEProgress(const Value& record)
{
    if (const Value* books = record.Find("books"); books && books->IsMap()) {
        totalTheRoadStars = 0;
        m_dailyBooks.clear();
        for (const Ptr<ChapterData>& chapter : ChapterDataManager::Instance().GetActiveLTEEvents(true, HomeHubType::Career))
            if (chapter->VipReq() < 1) m_dailyBooks.Add(std::string(chapter->BookID()));
        for (const auto& [id, book] : books->Map()) ParseBook(id, book);
    }
    if (!SceneFlowManager::InBattleScene()) { // a new league asks while a match goes on, which leads back to its own map
        ReadLast(record, "last_active_quest", LastActiveQuest);
        ReadLast(record, "last_active_quest_main", LastActiveQuestMain);
    }
    ParsePVEAmbushData(record);
    if (const Ref<BadgingSystemManager_R48>& badges = BadgingSystemManager_R48::Instance()) badges->IsEventsDataReady = true;
}

void LKPVEProgressionData::ParseBook(const std::string& bookId, const Value& book)
{
    const Value difficulties = GetTargetObject(book, "difficulties", false);
    if (!difficulties.IsMap()) return;
    // Chapters without a book are filed each under its own quest line.
    const Value line = bookId == "Default" ? Value() : GetTargetObject(MapNodeStatus, GetDictHeading(bookId, book), true);
    for (const auto& [key, record] : difficulties.Map())
        if (const int difficulty = DifficultyOf(key); difficulty >= 0) ParseDifficulty(bookId, std::to_string(difficulty), record, line);
}

void LKPVEProgressionData::ParseDifficulty(
    const std::string& bookId, const std::string& difficulty, const Value& record, const Value& questLine)
{
    const Value leagues = GetTargetObject(record, "leagues", false);
    if (!leagues.IsMap()) return;
    for (const auto& [chapterId, league] : leagues.Map()) {
        const Value line = questLine ? questLine : GetTargetObject(MapNodeStatus, GetDictHeadingFromLeague(chapterId), true);
        const Value chapters = GetTargetObject(line, difficulty, true);
        const Value completed = GetTargetObject(chapters, COMPLETED_LIST_KEY, true);
        Guarded("the progress in " + chapterId, [&] {
            if (ParseLeague(bookId, difficulty, chapterId, league, chapters) && !completed.Contains(chapterId)) completed.Set(chapterId, 1);
        });
    }
}

static Value ToShortIds(const Value& ids)
{
    ValueList list;
    for (const Value& id : ids.List()) list.push_back(WrestlerMappingLTSDataManager::Instance().GetShortKey(id.To<std::string>()));
    return list;
}

// Whether all quests of the chapter have stars.
bool LKPVEProgressionData::ParseLeague(
    const std::string& bookId, const std::string& difficulty, const std::string& chapterId, const Value& record, const Value& chapters)
{
    const Value node = GetTargetObject(chapters, chapterId, true);
    if (const Value* fighters = record.Find(kFighters)) node.Set(kFighters, ToShortIds(*fighters));
    if (record.Contains(kTalent)) node.Set(kTalent, TFUtils::LoadInt(record, kTalent, 0));
    if (const Value* transaction = record.Find("unique_id"); transaction && FightCardManager::Instance())
        FightCardManager::Instance()->SetChapterTransID(chapterId, transaction->To<std::string>());

    const Value* quests = record.Find("quests");
    if (!quests || !quests->IsMap()) return false;
    const List<std::string> isNew = TFUtils::TryLoadList<std::string>(record, "new").value_or(List<std::string>());
    size_t starred = 0;
    for (const auto& [questId, quest] : quests->Map())
        starred += ParseQuest(bookId, difficulty, questId, isNew.Contains(questId), quest, node) > 0;

    const Ptr<ChapterData> chapter = ChapterDataManager::Instance().GetData(chapterId);
    if (!chapter) return false;
    if (chapter->QuestLine() == QuestLineEnum::Main) totalTheRoadStars += TFUtils::LoadInt(record, "stars", 0);
    return !chapter->Quests().empty() && starred >= chapter->QuestsWithDifficulty(std::stoi(difficulty)).size();
}

int LKPVEProgressionData::ParseQuest(const std::string& bookId, const std::string& difficulty, const std::string& questId, bool isNew,
    const Value& record, const Value& chapter)
{
    const Value node = GetTargetObject(chapter, questId, true);
    if (const Value* damage = record.Find(kDamage)) node.Set(kDamage, *damage);
    if (const Value* winners = record.Find(kWinners)) node.Set(kWinners, ToShortIds(*winners));
    if (record.Contains(kClaimedCSS)) node.Set(kClaimedCSS, TFUtils::LoadInt(record, kClaimedCSS, -1));

    const bool hasStars = record.Contains("stars");
    const int stars = TFUtils::LoadInt(record, "stars", 0);
    if (hasStars && m_dailyBooks.Contains(bookId)) StarDailyTour.Make(bookId).Make(difficulty).Add(stars);
    if (isNew) node.Set(STAR_COUNT_KEY, -1);
    else if (hasStars) node.Set(STAR_COUNT_KEY, stars);
    return isNew ? -1 : stars;
}

// ---- Quests cleared without a fight

void LKPVEProgressionData::ParsePVEAmbushData(const Value& record)
{
    const Value archive = GetTargetObject(record, "archive", false);
    if (!archive.IsMap()) return;
    for (const auto& [line, difficulties] : archive.Map()) {
        for (int difficulty = 0; difficulty < 3; ++difficulty) {
            const Value quests = GetTargetObject(difficulties, kDifficulties[difficulty], false);
            if (!quests.IsMap()) continue;
            for (const auto& [quest, stars] : quests.Map())
                Guarded("a quest cleared without a fight",
                    [&] { pveAmbushData.Add({line, std::to_string(difficulty), quest, stars.To<int>()}); });
        }
    }
}

void LKPVEProgressionData::UpdatePVEAmbushDataEndMatch(const Value& record)
{
    LKPVEProgressionData news; // the record of one battle names one quest
    news.ParsePVEAmbushData(record);
    if (news.pveAmbushData.empty()) return;
    const PVEAmbushData_r25& now = news.pveAmbushData[0];
    for (PVEAmbushData_r25& known : pveAmbushData) {
        const bool isSame = known.questLineId == now.questLineId && known.difficulty == now.difficulty && known.questId == now.questId;
        if (!isSame || known.stars >= now.stars) continue;
        known.stars = now.stars;
        return;
    }
    pveAmbushData.Add(now);
}

void LKPVEProgressionData::ParsePvEProgressForCSS(const Value& record)
{
    const Ptr<QuestData> quest = PlayerInfoScript::State().CurrentActiveQuest;
    const Ptr<ChapterData> chapter = quest ? quest->Chapter() : nullptr;
    const Ptr<CSSTourDataBase_R48> tour = chapter ? quest->GetCSSTourData() : nullptr;
    if (!tour) return;
    const std::string book = chapter->BookID().empty() ? "Default" : std::string(chapter->BookID());
    Value node = record;
    const std::string_view path[] = {
        "books", book, "difficulties", GetDifficultyKey(tour->difficulty), "leagues", chapter->ID, "quests", quest->ID};
    for (std::string_view key : path) node = GetTargetObject(node, key, false);
    if (!node.IsMap() || !node.Contains(kClaimedCSS)) return;
    tour->m_ClaimedTimestamp = TFUtils::LoadInt(node, kClaimedCSS, -1);
    SetQuestCSSClaimed(tour->difficulty, quest, tour->m_ClaimedTimestamp);
}
