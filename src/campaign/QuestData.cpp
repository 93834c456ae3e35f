/*
 * Reads the campaign's quests from three tables, one per difficulty, ties them to their chapters
 * and foes, and answers what a match asks for and pays. Most getters decode their column from the
 * raw row at each call, but foes and chapters are looked up while the table is read, so those
 * tables have to be there first. The answers about foes, name and requirement depend on
 * loadoutSwitch, which picks the second set where there is one; in a ticketed event the server's
 * book goes before both sets.
 */
#include "campaign/QuestData.h"

#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/preparation/PVEPrepScreenController.h"
#include "campaign/Book_R46.h"
#include "campaign/ChapterData.h"
#include "campaign/PVEUtils_R46.h"
#include "campaign/QuestLoadoutData.h"
#include "campaign/TextColumn.h"
#include "core/ZQXLocalization.h"
#include "data/tables/Quest_generated.h"
#include "engine/core/Numbers.h"
#include "engine/core/Text.h"
#include "gacha/GachaWeightDataManager.h"
#include "items/flags/UserFlagData.h"
#include "items/RewardEntry.h"
#include "pvp/cards/FightCard.h"
#include "pvp/cards/FightCardManager.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/PosterData.h"

BATCH_TABLE(35, QuestDataManager, "db_Quest.bin", TableFormat::Flat)
BATCH_TABLE(36, QuestDataManager_1, "db_Quest_1.bin", TableFormat::Flat)
BATCH_TABLE(37, QuestDataManager_2, "db_Quest_2.bin", TableFormat::Flat)

// ---- The tables

void QuestDataManager::ReadBytes(std::shared_ptr<const std::string> bytes)
{
    // The rows keep pointers into these bytes and hand out string views of them, so the bytes have
    // to live as long as the rows do.
    KeepBytes(bytes);
    // A harder table goes on with the chapter at which the easier one ended, so the tables have to
    // be read from easy to hard. For normal difficulty the index is -1, which gives no table.
    if (const QuestDataManager* easier = OfDifficulty(DifficultyType() - 1)) m_lastChapter = easier->m_lastChapter;
    const auto* items = FlatRoot<QuestFlatBuffer>(*bytes).Items();
    if (!items) return;
    Expect(items->size());
    for (const QuestFlatBufferDataRaw* item : *items) {
        QuestData& row = MakeRow();
        FillRow(row, *item, item->QuestID());
        // Has to come before ReadFoes, which looks up the foes in the table of this difficulty.
        row.m_difficulty = DifficultyType();
        row.m_foes = row.ReadFoes(QuestFlatBufferDataRaw::VT_B0);
        row.m_otherFoes = row.ReadFoes(QuestFlatBufferDataRaw::VT_G0);
        AddRow(row, {.emptyIsId = true});

        const std::string_view chapter = View(item->A0());
        // These three names tie neither their row nor the unnamed ones after it to a chapter. With
        // "C1", "", "PVP", "" the first two rows go to C1 and the last two nowhere.
        if (chapter == "Invasion" || chapter == "PVP" || chapter == "DailyLeague") m_lastChapter = nullptr;
        else if (!chapter.empty()) m_lastChapter = ChapterDataManager::Instance().GetData(chapter);
        if (m_lastChapter) m_lastChapter->SetQuestData(row.m_difficulty, GetDatabase().back());
    }
}

void QuestDataManager::PostLoadData()
{
    for (const Ptr<QuestData>& quest : GetDatabase()) QuestData::JoinContests(quest);
}

void QuestDataManager::Clear()
{
    DataManager::Clear();
    // Otherwise unnamed rows at the top of a reloaded table could be tied to a chapter of the load
    // before.
    m_lastChapter = nullptr;
}

QuestDataManager* QuestDataManager::OfDifficulty(int difficulty)
{
    switch (difficulty) {
    case 0: return &QuestDataManager::Instance();
    case 1: return &QuestDataManager_1::Instance();
    case 2: return &QuestDataManager_2::Instance();
    default: return nullptr;
    }
}

Ptr<QuestData> QuestDataManager::GetDataWithDifficulty(std::string_view id, int difficulty)
{
    QuestDataManager* table = OfDifficulty(difficulty);
    return table ? table->GetData(id) : nullptr;
}

std::string QuestDataManager::GetLeagueNameDictForCircuitToUnlock(std::string_view chapterId)
{
    if (chapterId.empty()) return {};
    const Ptr<QuestData> opener = Find([&](const QuestData& quest) { return quest.UnlockLeagueID() == chapterId && quest.Chapter(); });
    if (!opener) return {};
    const ChapterData& chapter = *opener->Chapter();
    const Ptr<ChapterData> opened = ChapterDataManager::Instance().GetData(chapterId);
    // If the opening quest stands in a book and the chapter it opens is not in the same one, the
    // whole book is named, else only the quest's chapter. An opened chapter without a row counts
    // as not in the same book.
    const bool isOtherBook = chapter.IsBook() && !(opened && opened->BookID() == chapter.BookID());
    return ZQXLocalization::Get(isOtherBook ? chapter.BookName() : chapter.Name());
}

std::string QuestDataManager::GetLeagueNameByQuestID(std::string_view id)
{
    const Ptr<QuestData> quest = GetData(id);
    return quest && quest->Chapter() ? std::string(quest->Chapter()->Name()) : "";
}

std::string QuestDataManager::GetQuestNumberByQuestID(std::string_view id)
{
    const Ptr<QuestData> quest = GetData(id);
    return quest ? std::string(quest->LevelNo()) : "";
}

// ---- Columns

static bool IsTrue(const flatbuffers::String* text) { return EqualIgnoringCase(Trim(View(text)), "true"); }
static std::string_view Or(const flatbuffers::String* text, std::string_view otherwise)
{
    return View(text).empty() ? otherwise : View(text);
}

std::string_view QuestData::LevelName() const { return View(IsSwitched() ? raw->N1() : raw->A1()); }
std::string_view QuestData::LevelNo() const { return View(raw->C8()); }
std::string_view QuestData::UnlockLeagueID() const { return View(raw->C7()); }
bool QuestData::IsBoss() const { return IsTrue(raw->C9()); }
bool QuestData::QuestBoss() const { return raw->L2() != 0; }
std::string_view QuestData::HyperString() const { return Or(raw->L1(), "UI/R46/MapNodeIcon/bossfight_tag"); }
SpecialMatchType QuestData::MatchType() const { return Parse(View(raw->A2()), SpecialMatchType::None, EnumText::OrDigits); }
std::string_view QuestData::WinType() const { return Or(raw->L3(), "Single_SS"); }
bool QuestData::EasyPin() const { return IsTrue(raw->C4()); }

int QuestData::GetIntQuestId() const
{
    // An empty id gives 0, "12" gives 12 and "Q_FTUE_001" gives -1.
    int number = 0;
    return TryParseNumber(ID, number) || ID.empty() ? number : -1;
}

int QuestData::ScreenLogoTextureType() const
{
    const std::string_view logo = View(raw->C6());
    if (logo == "ZQX") return 1;
    return logo == "NORVANE" ? 2 : 0;
}

List<SpecialSubMatchType> QuestData::ListSubMatchType() const
{
    List<SpecialSubMatchType> types;
    for (const std::string& name : Split(View(raw->A3()), ','))
        if (const std::optional<SpecialSubMatchType> type = Parse<SpecialSubMatchType>(Trim(name))) types.Add(*type);
    return types;
}

// ---- Foes

QuestData::Foes QuestData::ReadFoes(uint16_t firstColumn) const
{
    Foes foes;
    for (int place = 0; place < MAX_WRESTLER_PER_TEAM; ++place) {
        const std::string_view id = TextColumn(*raw, firstColumn, place);
        if (id.empty()) continue;
        foes.all.Add(QuestLoadoutDataManager::GetDataWithDifficulty(id, m_difficulty));
        // Only the first column can set this. If that one is empty, first stays empty although all
        // may hold foes, and isUniversalNode() then takes the second set as not there.
        if (place == 0) foes.first = foes.all[0];
    }
    return foes;
}

// In a ticketed event the server's book names the foes.
Ptr<Quest_R46> QuestData::InPresentBook() const
{
    if (!m_chapter || !m_chapter->IsTicketedEventR46()) return nullptr;
    return PVEUtils_R46::GetQuestById(PVEUtils_R46::GetChapterById(m_chapter->ID, PlayerInfoScript::Player().GameDifficulty), ID);
}

Ptr<QuestLoadoutData> QuestData::SetLoadout() const
{
    // Despite the name, nothing is set here. The book's foe counts whatever loadoutSwitch says;
    // the table's foes serve when the book has no such quest.
    if (const Ptr<Quest_R46> inBook = InPresentBook()) return inBook->GetLoadout();
    return IsSwitched() ? m_otherFoes.first : m_foes.first;
}

QuestData::Loadouts QuestData::SetLoadouts() const
{
    if (const Ptr<Quest_R46> inBook = InPresentBook()) return inBook->GetAllLoadouts();
    return IsSwitched() ? m_otherFoes.all : m_foes.all;
}

const List<Ptr<UserFlagData>>& QuestData::Flags()
{
    // Worked out at the first call and then kept, even if nothing was found, so the flag table has
    // to be loaded by then.
    if (m_flags) return *m_flags;
    m_flags.emplace();
    const List<std::string> ids = ListOf(raw->F1());
    const List<int> levels = ListOf(raw->F2());
    // Ids and levels belong together by place, and the longer list is cut: three ids with two
    // levels give at most two flags. A pair without a row is left out.
    for (size_t i = 0; i < std::min(ids.size(), levels.size()); ++i)
        if (const Ptr<FlagData> row = FlagDataManager::Instance().GetFlag(ids[i], levels[i])) m_flags->Add(New<UserFlagData>(row));
    return *m_flags;
}

int QuestData::GetRecommendedTalentScore(bool returnAverageForMultipleOpponents) const
{
    int talent = 0, foes = 0;
    for (const Ptr<QuestLoadoutData>& loadout : SetLoadouts()) {
        // Foes without a row are neither added nor counted. Talents of 100 and 201 beside an empty
        // place give 301, or 150 as the average, since the division drops the remainder.
        if (!loadout) continue;
        talent += PVEPrepScreenController::BuildOpponentWrestler(*loadout, 1.0)->Talent();
        ++foes;
    }
    return returnAverageForMultipleOpponents && foes > 0 ? talent / foes : talent;
}

bool QuestData::IsMaleOnlyQuest() const
{
    // Looks at the first set of foes alone. Only a foe known to be female makes it false, so a
    // quest without foes gives true.
    return !m_foes.all.Any([](const Ptr<QuestLoadoutData>& foe) { return foe && foe->WrestlerGender() == GenderType::Female; });
}

bool QuestData::ContainsDumbAI() const
{
    return m_foes.all.Any([](const Ptr<QuestLoadoutData>& foe) { return foe && foe->AILevel() < 0; });
}

bool QuestData::isSameGenderOnUNode() const
{
    return m_foes.first && m_otherFoes.first && m_foes.first->WrestlerGender() == m_otherFoes.first->WrestlerGender();
}

// ---- Who may fight it

int QuestData::TeamSize() const
{
    switch (MatchType()) {
    case SpecialMatchType::TagTeam: return 2;
    case SpecialMatchType::SixMenTagMatch: return 3;
    default: return 1;
    }
}

std::string_view QuestData::StableGroupRequirement() const { return View(IsSwitched() ? raw->R5() : raw->C5()); }

List<std::string> QuestData::QuestRequirements() const
{
    if (StableGroupRequirement().empty()) return {};
    List<std::string> requirements = Split(StableGroupRequirement(), ',');
    // A class or an era holds for the slots that are not named, too; a person can fill only one.
    const bool isPerson = requirements[0].starts_with("SS_") || requirements[0].starts_with("Trainer:");
    // Brings the list to one entry per slot and cuts a surplus. In a tag team match "SS_101"
    // becomes "SS_101" and an empty entry, so anybody may fill the other slot, while a single
    // class name is repeated for both.
    requirements.resize(size_t(TeamSize()), isPerson ? std::string() : requirements[0]);
    // Done after the filling, so that slots filled from a leading "any" are emptied, too.
    std::ranges::replace(requirements, std::string("any"), std::string());
    return requirements;
}

bool QuestData::CanFightThisMatch(const List<Ptr<WrestlerItem>>& lineup) const
{
    // A copy, from which each wrestler is taken once he fills a slot, so that nobody counts twice.
    // The slots are served in order, each by the first who fits; without requirements even an
    // empty lineup passes.
    List<Ptr<WrestlerItem>> free = lineup;
    for (const std::string& requirement : QuestRequirements()) {
        const int fitting = free.FindIndex([&](const Ptr<WrestlerItem>& wrestler) {
            return wrestler && wrestler->CanHeFightThisMatch(requirement, GenderType::Universal, false);
        });
        if (fitting < 0) return false;
        free.RemoveAt(size_t(fitting));
    }
    return true;
}

List<Ptr<WrestlerItem>> QuestData::GetWrestlerListForEnterQuest()
{
    const LKResourceData& owned = PlayerInfoScript::Resources();
    // A copy, so the wrestlers added from posters do not enter the player's roster.
    List<Ptr<WrestlerItem>> wrestlers = owned.Wrestlers;
    for (const auto& [poster, count] : owned.Posters)
        if (count >= 1 && poster->WrestlerToRecruit()) wrestlers.Add(New<WrestlerItem>(poster->WrestlerToRecruit(), 0));
    return wrestlers;
}

// ---- Rewards

int QuestData::XPReward() const { return raw->B5(); }
int QuestData::FactionXP() const { return raw->D1(); }
List<Ptr<RewardEntry>> QuestData::CurrencyRewards() const { return {New<RewardEntry>("PlayerRankXP", XPReward())}; }

std::string_view QuestData::GuaranteedDrop() const
{
    const std::string_view drop = View(raw->C0());
    // The replacement goes before everything else, also before the special drop of the very first
    // quest, which in turn needs a drop in the table that it can replace.
    if (const std::string_view instead = View(raw->Z1()); !instead.empty()) return instead;
    const bool isVeryFirstQuest = ID == "Q_FTUE_001";
    return isVeryFirstQuest && !drop.empty() ? "GachaShard_Premium:400" : drop;
}

std::string QuestData::FirstWinReward() const
{
    const Ref<FightCardManager>& cards = FightCardManager::Instance();
    // A fight card for the chapter decides alone, even if its answer is empty; the guaranteed drop
    // counts only without a card.
    const Ptr<FightCard> card = cards && m_chapter ? cards->GetFightCardOfChapterID(m_chapter->ID) : nullptr;
    return card ? card->GetRewardOfQuest(ID) : std::string(GuaranteedDrop());
}

List<Ptr<GachaWeightTable>> QuestData::WeightsTables() const
{
    List<Ptr<GachaWeightTable>> tables;
    for (const flatbuffers::String* id : {raw->C1(), raw->C2(), raw->C3()})
        if (!View(id).empty()) tables.Add(GachaWeightDataManager::Instance().GetData(View(id)));
    return tables;
}

// ---- The server's books

void QuestData::SetDataR46(const Ptr<Chapter_R46>& chapter)
{
    // Keeps one entry per chapter, difficulty and book: chapters that are gone or have lost their
    // book are dropped, and so is the one that the new chapter replaces. Without this the list
    // would grow with each call.
    ChapterR46s.RemoveIf([&](const Weak<Chapter_R46>& known) {
        const Ptr<Chapter_R46> other = known.Lock();
        if (!other || !other->Book()) return true; // a newer reply has replaced it
        return other->ChapterID == chapter->ChapterID && other->diff == chapter->diff && other->Book()->ID == chapter->Book()->ID;
    });
    ChapterR46s.Add(chapter);
}
