#include "campaign/ChapterData.h"
#include "data/FlatTable.h"
#include "data/tables/Chapters_generated.h"
#include "engine/core/Errors.h"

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
