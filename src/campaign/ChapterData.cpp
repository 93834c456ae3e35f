/*
 * Answers what a chapter is, whether the player may enter it and which quests it holds. The column
 * getters read the row behind raw at each call and turn it into views, lists, numbers or resource
 * paths. The league and VIP checks join those columns with the player's state, and
 * SaveViewedChapter keeps its memory in the preferences. Quests are held weakly in two lists, one
 * of all and one by difficulty, which SetQuestData fills and the getters filter. SetQuestData and
 * GetCircuitTileCell lock m_self to pass the chapter on, so it must be set before them.
 */
#include "campaign/ChapterData.h"

#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "campaign/CircuitTileCell.h"
#include "campaign/MapNodeTemplateData.h"
#include "campaign/QuestData.h"
#include "campaign/TextColumn.h"
#include "core/TFUtils.h"
#include "data/Cells.h"
#include "data/MiscParams.h"
#include "data/tables/Chapters_generated.h"
#include "engine/core/Json.h"
#include "engine/core/Math.h"
#include "engine/core/Numbers.h"
#include "engine/core/Text.h"
#include "engine/system/Preferences.h"

// ---- Columns

static bool IsTrue(const flatbuffers::String* text) { return EqualIgnoringCase(View(text), "true"); }
// An empty name gives the bare folder, so a caller that must tell "no picture" apart uses
// PathIfNamed.
static std::string PathOf(const char* folder, const flatbuffers::String* name) { return folder + std::string(View(name)); }
static std::string PathIfNamed(const char* folder, const flatbuffers::String* name)
{
    return View(name).empty() ? "" : PathOf(folder, name);
}

std::string_view ChapterData::Name() const { return View(raw->Name()); }
std::string_view ChapterData::BookName() const { return View(raw->BookName()); }
std::string_view ChapterData::BookDescription() const { return View(raw->BookDesc()); }
std::string_view ChapterData::QABDesc() const { return View(raw->QABDesc()); }
std::string_view ChapterData::BookID() const { return View(raw->BookID()); }
HomeHubType ChapterData::HomeHubType() const { return ::HomeHubType(raw->HomeHubType()); }
// The column is text and is read as a fraction first, so "2.5" becomes 3.
int ChapterData::ShortID() const { return ToInt(RoundHalfUp(TFUtils::GetFloatValue(View(raw->ShortID())))); }
std::string_view ChapterData::Arena() const { return View(raw->Arena()); }
std::string_view ChapterData::EraAndStableID() const { return View(raw->EraAndStableID()); }
std::string_view ChapterData::EventCarouselID() const { return View(raw->EventCarouselID()); }
std::string_view ChapterData::VipPromotionID() const { return View(raw->VipPromotionID()); }
std::string_view ChapterData::SfxTheme() const { return View(raw->SfxTheme()); }
std::string_view ChapterData::Vfx() const { return View(raw->Vfx()); }
List<std::string> ChapterData::RBEIds() const { return ListOf(raw->RBEIds()); }
Ptr<MapNodeTemplateData> ChapterData::MapTemplateData() const { return MapNodeTemplateDataManager::Instance().GetData(ID); }
int ChapterData::VipReq() const { return raw->VipReq(); }
bool ChapterData::IgnoreQuickAccessBar() const { return raw->IgnoreQuickAccessBar(); }
bool ChapterData::IsFightCard() const { return IsTrue(raw->IsFightCard()); }
bool ChapterData::IsUnderMaintenance() const { return IsTrue(raw->IsUnderMaintenance()); }
// This column is a number, unlike the "true" texts above, and no value but 1 counts.
bool ChapterData::IsTicketedEventR46() const { return raw->IsTicketedEvent() == 1; }
bool ChapterData::isChallengeChapter() const { return raw->IsChallenge(); }

std::string ChapterData::BackgroundTextureL() const { return PathIfNamed("UI/Tours/", raw->TileBackgroundTextureLeft()); }
std::string ChapterData::BackgroundTextureR() const { return PathIfNamed("UI/Tours/", raw->TileBackgroundTextureRight()); }
std::string ChapterData::MapPrefab() const { return PathOf("UI/Tours/", raw->MapPrefab()); }
std::string ChapterData::AdvertisementPrefab() const { return PathOf("UI/Advertisements/", raw->AdvertisementPrefab()); }
std::string ChapterData::BookTexture() const { return PathOf("UI/Book/banner/", raw->BookTexture()); }
std::string ChapterData::BookTextureIcon() const { return PathOf("UI/Book/", raw->BookTextureIcon()); }
std::string ChapterData::BookTextureBanner() const { return PathIfNamed("UI/Book/banner/", raw->BookTextureIcon()); }
Color ChapterData::BookTitleColor() const
{
    const List<std::string> numbers = SplitAndTrim(View(raw->BookTitleColor()), ',');
    // White is the starting point, and a channel that the column does not give stays at 255: "10,
    // 20" yields 10, 20, 255. Numbers after the third are ignored.
    int channels[] = {255, 255, 255};
    for (size_t i = 0; i < std::min(numbers.size(), std::size(channels)); ++i) TryParseNumber(numbers[i], channels[i]);
    return Color::FromBytes(channels[0], channels[1], channels[2]);
}
std::string ChapterData::CSSCardODL() const { return PathOf("UI/RBE/CSScard/", raw->CSSCardODL()); }
std::string ChapterData::LogoArt() const
{
    return View(raw->LogoArt()).empty() ? "UI/EventLogos/FrontEnd_EventLogo_Generic" : PathOf("UI/EventLogos/", raw->LogoArt());
}

int ChapterData::GetIntChapterId() const
{
    int number = 0;
    // An id such as "League_FTUE" is no number and gives -1.
    return TryParseNumber(ID, number) ? number : -1;
}

List<std::string> ChapterData::BookFeatureItemIDs() const
{
    List<std::string> ids;
    const std::string_view text = View(raw->BookFeatureItems());
    if (text.empty()) return ids;
    for (const std::string& id : Split(text, ',')) ids.emplace_back(Trim(id));
    return ids;
}

List<std::string> ChapterData::MapNodeTemplateIDs() const
{
    constexpr int kColumns = 6;
    List<std::string> ids;
    // The list has one entry for each difficulty in play, so a difficulty can index it directly.
    // The table has six such columns, reached by counting on from the first; with eight
    // difficulties the last two entries would be empty.
    for (int difficulty = 0; difficulty < MiscParams::Instance().DifficultyTypeCount; ++difficulty)
        ids.emplace_back(difficulty < kColumns ? TextColumn(*raw, ChaptersFlatBufferDataRaw::VT_MAPNODETEMPLATEID0, difficulty) : "");
    return ids;
}

// ---- The player

List<int> ChapterData::MinLeague() const { return ListOf(raw->MinLeague()); }
List<int> ChapterData::DailyClaimSegment() const { return ListOf(raw->DailyClaimSegment()); }
// The level must match exactly: with levels 1, 5, 9 the level 5 gives difficulty 1, but 6 gives
// -1.
int ChapterData::GetDiffUnlockByLeague(int level) const { return MinLeague().IndexOf(level); }

int ChapterData::GetLeagueUnlockChapter(int difficulty) const
{
    const List<int> levels = MinLeague();
    // A difficulty beyond the list takes the nearest entry: with levels 1, 5, 9 difficulty 4 needs
    // level 9. A chapter without levels needs level 0.
    return levels.empty() ? 0 : levels[size_t(std::clamp(difficulty, 0, levels.Count() - 1))];
}

bool ChapterData::IsOpenedByVip(int difficulty)
{
    const LKPlayerData& player = PlayerInfoScript::Player();
    if (!player.isVIPActive()) return false;
    // Difficulty 0 gets no help from VIP status and depends on the league alone. Difficulty 1
    // opens for an active VIP of whatever level, difficulty 2 only from the configured level on.
    return difficulty == 1 || (difficulty == 2 && player.vipLevel() >= MiscParams::Instance().VIPToUnlockHellMode);
}

bool ChapterData::IsUnlocked(int difficulty) const
{
    // One of the two ways is enough, so a VIP may enter below the league level that the chapter
    // asks for.
    return PlayerInfoScript::League().CurrentLeagueLevel() >= GetLeagueUnlockChapter(difficulty) || IsOpenedByVip(difficulty);
}

// A chapter of the main line is new once; the others each time that they open.
void ChapterData::SaveViewedChapter() const
{
    using enum QuestLineEnum;
    Value viewed = Json::Parse(Preferences::GetText(kViewedPreference));
    // Text that does not hold a map, as on the first run, is replaced with an empty map, since the
    // lines below look ids up in it.
    if (!viewed.IsMap()) viewed = ValueMap();
    if (m_questLine == Main) {
        // For the main line the presence of the id is what counts; the 0 stored with it is never
        // compared with the clock.
        if (viewed.Contains(ID)) return;
        viewed.Set(ID, 0);
    } else if (m_questLine == Recurrent || m_questLine == Daily || m_questLine == Event || m_questLine == FightCard) {
        // The stored number is the end of the opening that was viewed. If it is 1000, a visit at
        // 900 changes nothing, while one at 1001 belongs to a later opening and is stored anew. An
        // id not yet stored reads as 0 and so counts as unseen.
        if (TFUtils::LoadULong(viewed, ID, 0) >= TFUtils::EpochTimeUint()) return;
        constexpr uint32_t kForEver = UINT32_MAX; // it is always open
        // The end of the first opening is stored. Without openings the largest number is used,
        // which the clock does not pass, so the chapter stays viewed.
        viewed.Set(ID, m_times.empty() ? kForEver : TFUtils::EpochTimeUint(m_times[0].EndTime));
    }
    Preferences::SetText(kViewedPreference, Json::Write(viewed));
    TFUtils::SavePlayerPrefs();
}

Ptr<CircuitTileCell> ChapterData::GetCircuitTileCell() const
{
    auto cell = New<CircuitTileCell>();
    // The cell gets a shared pointer, which the weak m_self can supply from within a const method.
    cell->Chapter = m_self.Lock();
    cell->Book = IsBook();
    return cell;
}

// ---- Quests

// Those of the difficulties that the game offers.
static List<Ptr<QuestData>> InPlay(const List<Weak<QuestData>>& quests)
{
    // The limit is exclusive: with two difficulties in play, quests of difficulty 0 and 1 pass and
    // those of 2 are left out. They stay stored and are only hidden from the answer.
    const int difficulties = MiscParams::Instance().DifficultyTypeCount;
    List<Ptr<QuestData>> found;
    for (const Weak<QuestData>& known : quests)
        if (Ptr<QuestData> quest = known.Lock(); quest && quest->Difficulty() < difficulties) found.Add(std::move(quest));
    return found;
}

// It replaces the quest with its id and difficulty.
static void Enter(List<Weak<QuestData>>& quests, const Ptr<QuestData>& quest)
{
    // A quest that no longer exists matches nothing here, so its entry stays in the list and
    // InPlay passes over it.
    const int at = quests.FindIndex([&](const Weak<QuestData>& known) {
        const Ptr<QuestData> other = known.Lock();
        return other && other->ID == quest->ID && other->Difficulty() == quest->Difficulty();
    });
    // Replacing in place keeps the order of the quests and prevents duplicates when the same quest
    // is set again.
    if (at < 0) quests.Add(quest);
    else quests[size_t(at)] = quest;
}

List<Ptr<QuestData>> ChapterData::Quests() const { return InPlay(m_quests); }

List<Ptr<QuestData>> ChapterData::QuestsWithDifficulty(int difficulty) const
{
    // The array has a fixed size of three, so the range is checked before the cast to size_t,
    // which would turn -1 into a huge index.
    if (difficulty < 0 || difficulty >= int(m_questsByDifficulty.size())) return {};
    return InPlay(m_questsByDifficulty[size_t(difficulty)]);
}

void ChapterData::SetQuestData(int difficulty, const Ptr<QuestData>& quest)
{
    // With a difficulty outside the array nothing changes at all: neither list gets the quest, and
    // the quest is not told of a chapter.
    if (difficulty < 0 || difficulty >= int(m_questsByDifficulty.size())) return;
    // Both lists must be updated together, because Quests reads the first and QuestsWithDifficulty
    // the second.
    Enter(m_quests, quest);
    Enter(m_questsByDifficulty[size_t(difficulty)], quest);
    // The quest holds its chapter, which is why the chapter holds its quests only weakly; two
    // strong pointers would keep both alive for good.
    quest->SetChapter(m_self.Lock());
}
