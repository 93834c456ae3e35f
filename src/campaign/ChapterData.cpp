#include "campaign/ChapterData.h"
#include "data/FlatTable.h"
#include "data/tables/Chapters_generated.h"
#include "engine/core/Errors.h"
#include "campaign/QuestData.h"
#include "engine/core/NotBuilt.h"
#include "engine/core/Text.h"

FLAT_TABLE(31, ChapterDataManager, "db_Chapters.bin", ChaptersFlatBuffer, ID)

std::string_view ChapterData::Name() const { return View(raw->Name()); }
std::string_view ChapterData::BookID() const { return View(raw->BookID()); }
std::string_view ChapterData::BookName() const { return View(raw->BookName()); }
std::string_view ChapterData::BookTexture() const { return View(raw->BookTexture()); }
std::string_view ChapterData::QABDesc() const { return View(raw->QABDesc()); }

QuestLineEnum ChapterData::QuestLine() const
{
    std::optional<QuestLineEnum> line = Parse<QuestLineEnum>(View(raw->QuestLine()), EnumText::AnyCase);
    if (!line) throw ArgumentError("chapter " + std::string(ID) + " has no quest line");
    return *line;
}

int ChapterData::VipReq() const { return raw->VipReq(); }
bool ChapterData::IgnoreQuickAccessBar() const { return raw->IgnoreQuickAccessBar(); }
bool ChapterData::IsFightCard() const { return ToUpper(View(raw->IsFightCard())) == "TRUE"; }
bool ChapterData::IsTicketedEventR46() const { return raw->IsTicketedEvent() != 0; }
List<int> ChapterData::DailyClaimSegment() const { return raw->DailyClaimSegment() ? List<int>(raw->DailyClaimSegment()->begin(), raw->DailyClaimSegment()->end()) : List<int>(); }
List<int> ChapterData::MinLeague() const { return raw->MinLeague() ? List<int>(raw->MinLeague()->begin(), raw->MinLeague()->end()) : List<int>(); }
bool ChapterData::isChallengeChapter() const { return raw->IsChallenge(); }
bool ChapterData::IsUnlocked(int difficulty) const
{
    NOT_BUILT();
    return true;
}
bool ChapterData::Active() const
{
    NOT_BUILT();
    return true;
}
List<Ptr<QuestData>> ChapterData::Quests() const
{
    NOT_BUILT();
    return {};
}
int64_t ChapterData::CheckChapterAvailability()
{
    NOT_BUILT();
    return 0;
}
int ChapterData::GetLeagueUnlockChapter(int) const
{
    NOT_BUILT();
    return 1;
}
List<Ptr<QuestData>> ChapterData::QuestsWithDifficulty(int) const
{
    NOT_BUILT();
    return {};
}

bool ChapterDataManager::IsChapterActive(const Ptr<ChapterData>& chapter) const
{
    NOT_BUILT();
    return bool(chapter);
}
bool ChapterDataManager::IsFTUEChapter(const ChapterData& chapter) { return chapter.QuestLine() == QuestLineEnum::Tutorial || chapter.ID == "League_FTUE"; }

Map<std::string, List<Ptr<ChapterData>>> ChapterDataManager::BookDict() const
{
    Map<std::string, List<Ptr<ChapterData>>> books;
    for (int i = 0; i < GetDataCount(); ++i) books.Make(GetData(i)->BookID()).Add(GetData(i));
    return books;
}

List<Ptr<ChapterData>> ChapterDataManager::GetChapterListByBookID(std::string_view bookId) const
{
    List<Ptr<ChapterData>> chapters;
    for (int i = 0; i < GetDataCount(); ++i)
        if (GetData(i)->BookID() == bookId) chapters.Add(GetData(i));
    return chapters;
}

List<Ptr<ChapterData>> ChapterDataManager::GetActiveLTEEvents(bool, HomeHubType, int)
{
    NOT_BUILT();
    return {};
}
List<Ptr<ChapterData>> ChapterDataManager::GetPVEBooks() const
{
    NOT_BUILT();
    return {};
}
void ChapterDataManager::UpdateTriggerLTT() { NOT_BUILT(); }
