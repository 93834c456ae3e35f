#include "campaign/BookProgress_R46.h"

#include "campaign/BookFields.h"
#include "campaign/ChapterData.h"
#include "campaign/QuestData.h"
#include "engine/core/Guard.h"
#include "engine/core/Text.h"

using namespace BookFields;

static void TellQuestsOfClaims(const ChapterProgress_R46& chapter, const std::string& bookId)
{
    for (const auto& [id, quest] : chapter.Quests) {
        if (quest->ClaimedCSSDict.Map().empty()) continue;
        if (const Ptr<QuestData> row = QuestDataManager::GetDataWithDifficulty(id, chapter.difficult))
            row->SetClaimedStateDictR46(quest->ClaimedCSSDict, bookId);
    }
}

void BookProgress_R46::ParseData(const Value& record)
{
    static constexpr std::string_view kChapters[] = {"Chapters", "Chapters_1", "Chapters_2"};
    ID = UserId = record.Contains("ID") ? record["ID"].To<std::string>() : "";
    if (const List<std::string> fields = Split(ID, ','); fields.size() == 4) BookID = fields[2];
    for (size_t difficulty = 0; difficulty < m_chapters.size(); ++difficulty) {
        for (const auto& [id, entry] : MapAt(record, kChapters[difficulty])) {
            auto chapter = New<ChapterProgress_R46>();
            chapter->difficult = int(difficulty);
            if (!Guarded(ID, [&] { chapter->ParseData(entry); })) continue;
            chapter->ChapterId = id;
            m_chapters[difficulty].Set(id, chapter);
            TellQuestsOfClaims(*chapter, ID);
        }
    }
}

bool BookProgress_R46::IsChapterUnlocked(int difficulty, std::string_view chapterId) const
{
    if (ChapterTypeOf(difficulty) == ChapterType::Normal) return difficulty == int(ChapterType::Normal);
    const Ptr<ChapterProgress_R46> chapter = GetChapterByType(difficulty).Get(chapterId);
    return ChapterData::IsOpenedByVip(difficulty) || (chapter && chapter->isLegitUnlock);
}

void NewPVEProgress_R46::ParseData(const Value& list)
{
    for (const Value& record : list.List()) {
        Guarded("the progress in a book", [&] {
            auto book = New<BookProgress_R46>();
            book->ParseData(record);
            Books.Add(book->ID, book);
        });
    }
}
