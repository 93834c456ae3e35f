/*
 * Reads a chapter of a server book from its record and tells which phase it is in. Read is the way
 * in: it sets the book and difficulty, lets ParseData fill the fields, quests and enforcer slots,
 * and last hands the chapter to the local rows of its quests. The phase is worked out from the
 * clock at each call and not stored.
 */
#include "campaign/Chapter_R46.h"

#include "battle/rules/BattleScoreData.h"
#include "battle/rules/EnforcerSlot.h"
#include "campaign/Book_R46.h"
#include "campaign/BookFields.h"
#include "campaign/PVEUtils_R46.h"
#include "campaign/QuestData.h"
#include "engine/core/Guard.h"

using namespace BookFields;

Ptr<Chapter_R46> Chapter_R46::Read(const Value& record, const Ptr<Book_R46>& book, int difficulty)
{
    auto chapter = New<Chapter_R46>();
    chapter->m_book = book;
    chapter->m_bookId = book->ID;
    // Set before ParseData, which copies the difficulty into each quest and slot.
    chapter->diff = difficulty;
    chapter->UpdatetimeRequest();
    chapter->ParseData(record);
    // This waits until the quests are parsed. A quest without a local row at this difficulty stays
    // in the chapter, but no row is told of it.
    for (const Ptr<Quest_R46>& quest : chapter->Quests)
        if (const Ptr<QuestData> row = QuestDataManager::GetDataWithDifficulty(quest->QuestID, difficulty)) row->SetDataR46(chapter);
    return chapter;
}

static List<std::string> KnownRulesByPoints(List<std::string> ids)
{
    BattleScoreDataManager& rules = BattleScoreDataManager::Instance();
    // Unknown ids have to go before the sort, which reads the points of each rule without a check.
    ids.RemoveIf([&](const std::string& id) { return !rules.GetData(id); });
    // The sort is stable, so equal points keep the server's order: A 10, B 30, C 10 becomes B, A,
    // C.
    std::ranges::stable_sort(ids, std::greater(), [&](const std::string& id) { return rules.GetData(id)->Point; });
    return ids;
}

void Chapter_R46::ParseData(const Value& record)
{
    ChapterID = TFUtils::LoadString(record, "c1", "");
    ActiveScoring = TFUtils::LoadBool(record, "c2", false);
    ScoringRules = KnownRulesByPoints(ListAt<std::string>(record, "c3"));
    FreeEntry = TFUtils::LoadInt(record, "c4", 0);
    TicketID = TFUtils::LoadString(record, "c5", "");
    EntryCost = ListAt<int>(record, "c6");
    LeaderboardID = TFUtils::LoadString(record, "c7", "");
    ReadEnforcerSlots(record);
    RawExpiredTime = TFUtils::LoadInt(record, "c11", 0);
    for (const Value& entry : RecordsAt(record, "c12")) {
        auto quest = New<Quest_R46>();
        quest->diff = diff;
        quest->ParseData(entry);
        // Of quests with the same id the first one is kept.
        if (!FindQuest(quest->QuestID)) Quests.Add(quest);
    }
    MinTalent = TFUtils::LoadInt(record, "c14", 0);
    MaxTalent = TFUtils::LoadInt(record, "c15", 0);
    HasBoss = IsOne(record, "c16");
    AutoClearRequired = ListAt<int>(record, "c17");
    IsHealthReward = IsOne(record, "c18");
    // Without health rewards the list keeps its default values.
    if (IsHealthReward) HealthRewards = ListAt<int>(record, "c19");
    ScoringStar = ListAt<float>(record, "c20");
    DisableAutoClear = ListAt<int>(record, "c21");
    RawWebGrandTourStartTime = TFUtils::LoadInt(record, "c22", 0);
    RawWebGrandTourEndTime = TFUtils::LoadInt(record, "c23", 0);
    RawWebGrandTourLeaderBoardExpiredTime = TFUtils::LoadInt(record, "c24", 0);
}

// Ids, boosts and talents come in three lists that match by position.
void Chapter_R46::ReadEnforcerSlots(const Value& record)
{
    const List<std::string> ids = ListAt<std::string>(record, "c9");
    const ValueList attributes = RecordsAt(record, "c10");
    const List<int> talents = ListAt<int>(record, "c13");
    // A slot needs both an id and boosts, while the talent may be missing. Three ids, two boosts
    // and one talent make two slots, the second with kTalentOfRow.
    for (size_t i = 0; i < std::min(ids.size(), attributes.size()); ++i) {
        Guarded(ChapterID, [&] {
            const Value& given = attributes[i];
            const EnforcerSlotData::Boosts boosts{TFUtils::LoadString(given, "BattleScore", ""), TFUtils::LoadFloat(given, "BaseBuff"),
                TFUtils::LoadInt(given, "BaseBuffType"), TFUtils::LoadFloat(given, "EnhancedBuff"),
                TFUtils::LoadInt(given, "EnhancedBuffType")};
            const auto slot = New<EnforcerSlot>(ids[i], i < talents.size() ? talents[i] : EnforcerSlot::kTalentOfRow, boosts);
            slot->Diff = diff;
            // An enforcer for which no Form was found gets no slot, so positions in EnforcerSlots
            // can differ from those in the record.
            if (slot->Form) EnforcerSlots.Add(slot);
        });
    }
}

// A start belongs to the new phase and an end no longer to the old. With start 100, end 200 and
// expiry 300, a chapter is ACTIVE at 100, END at 200 and EXPIRED at 300. A stage of a web grand
// tour uses its own start and end, and stays END for good.
ChapterState Chapter_R46::GetChapterState(const Book_R46& book) const
{
    const int now = TFUtils::EpochTime();
    if (now < (book.IsWebGrandTour ? RawWebGrandTourStartTime : book.RawStartTime)) return ChapterState::COMING;
    if (now < (book.IsWebGrandTour ? RawWebGrandTourEndTime : book.RawEndTime)) return ChapterState::ACTIVE;
    return book.IsWebGrandTour || now < RawExpiredTime ? ChapterState::END : ChapterState::EXPIRED;
}

ChapterState Chapter_R46::GetCurrentChapterState() const
{
    const Ptr<Book_R46> book = PVEUtils_R46::GetBook();
    // With no book opened, the chapter counts as expired.
    return book ? GetChapterState(*book) : ChapterState::EXPIRED;
}

Ptr<Quest_R46> Chapter_R46::FindQuest(std::string_view id) const
{
    return Quests.Find([&](const Ptr<Quest_R46>& quest) { return quest->QuestID == id; });
}
