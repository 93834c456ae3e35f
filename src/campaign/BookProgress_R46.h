#pragma once
#include "campaign/ChapterProgress_R46.h"
#include "campaign/ChapterType.h"

#include <array>

// The player's results in one of the books that the server describes itself.
class BookProgress_R46 {
public:
    using Chapters = Map<std::string, Ptr<ChapterProgress_R46>>;

    void ParseData(const Value& record);

    const Chapters& GetChapterByType(int difficulty) const { return m_chapters[size_t(ChapterTypeOf(difficulty))]; }
    bool IsChapterUnlocked(int difficulty, std::string_view chapterId) const;

    std::string ID, BookID; // the same as those of its Book_R46
    std::string UserId;     // the server sends no other than ID

private:
    std::array<Chapters, 3> m_chapters; // by difficulty
};

// The results in all such books.
class NewPVEProgress_R46 {
public:
    void ParseData(const Value& list);

    Map<std::string, Ptr<BookProgress_R46>> Books;
};
