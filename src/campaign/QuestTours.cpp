// QuestData: as a tour of live events, whose contest superstars earn more in it.
#include "campaign/QuestData.h"

#include "app/assets/ZQXResourceManager.h"
#include "app/profile/FeatureGating.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "campaign/Book_R46.h"
#include "campaign/BookProgress_R46.h"
#include "campaign/ChapterData.h"
#include "campaign/ChapterManager.h"
#include "campaign/MapNodeTemplateData.h"
#include "campaign/PVEUtils_R46.h"
#include "core/EngineUtils.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "data/FlatTable.h"
#include "data/tables/Quest_generated.h"
#include "engine/core/Format.h"
#include "engine/ui/Image.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "events/contests/RBEManager.h"
#include "events/contests/superstars/CSSManager_R44.h"
#include "events/contests/superstars/CSSTourData_R44.h"
#include "events/contests/superstars/CSSTourData_R48.h"
#include "pvp/cards/FightCard.h"
#include "pvp/cards/FightCardManager.h"
#include "social/DeepLinkManager.h"
#include "store/vip/VipUltil_R25.h"
#include "ui/TemplateParts.h"

using Tour = Ptr<CSSTourDataBase_R48>;
using Progress = CSSTourProgressData_R44;

// ---- The events that the row names. The first entry without one ends the list.

static List<const CSS*> EntriesOf(const QuestFlatBufferDataRaw& raw)
{
    List<const CSS*> entries;
    for (flatbuffers::uoffset_t i = 0; raw.Css() && i < raw.Css()->size() && raw.Css()->Get(i)->I1(); ++i) entries.Add(raw.Css()->Get(i));
    return entries;
}

void QuestData::JoinContests(const Ptr<QuestData>& quest)
{
    const Ref<RBEManager>& contests = RBEManager::Instance();
    if (!quest->m_chapter || !contests || !contests->cssManager) return;
    for (const CSS* entry : EntriesOf(*quest->raw)) contests->cssManager->AddTour(View(entry->I1()), quest);
}

static Tour MakeTour(const CSS& entry, const Ptr<QuestData>& quest, bool isFightCard)
{
    const auto fill = [&](auto tour) {
        tour->SetCSSList(View(entry.I2()));
        tour->SetCSSSchedules(View(entry.I3()));
        return tour;
    };
    if (!View(entry.I6()).empty()) {
        const auto tour = fill(New<CSSTourData_R48>(View(entry.I1()), quest, quest->Difficulty()));
        tour->SetCSSBonus_R48(View(entry.I6()), View(entry.I7()));
        return tour;
    }
    const auto tour = fill(New<CSSTourData_R44>(View(entry.I1()), quest, quest->Difficulty()));
    if (isFightCard) tour->SetCSSBonusBaseOnScheduleAndSelectedCSS_R44(View(entry.I5()));
    else tour->SetCSSBonusBaseOnSchedule_R44(View(entry.I4()));
    return tour;
}

void QuestData::MakeTours(bool insideCSSTab)
{
    if (m_tours || !m_chapter) return;
    const List<const CSS*> entries = EntriesOf(*raw);
    if (entries.empty() || !PlayerInfoScript::League().IsFeatureUnlocked(FeatureGating::LeagueTriggerRBE)) return;
    m_tours.emplace();
    const Ptr<QuestData> self = QuestDataManager::GetDataWithDifficulty(ID, m_difficulty);
    for (const CSS* entry : entries) {
        if (View(entry->I1()).empty()) continue;
        const Tour tour = MakeTour(*entry, self, m_chapter->IsFightCard());
        if (tour->IsValid()) m_tours->Add(tour);
        else if (!insideCSSTab) RBEManager::Instance()->cssManager->RemoveTour(View(entry->I1()), *this);
    }
}

Tour QuestData::GetCSSTourData(bool insideCSSTab)
{
    MakeTours(insideCSSTab);
    return CurrentCSSTourData();
}

Tour QuestData::CurrentCSSTourData() const
{
    if (!m_tours || (m_currentTour && m_currentTour->IsActive())) return m_currentTour;
    if (const Tour active = m_tours->Find([](const Tour& tour) { return tour->IsActive(); })) m_currentTour = active;
    return m_currentTour;
}

// ---- Whether it is open, and done

QuestData::TourMode QuestData::GetTourModeForCss() const
{
    return ChapterR46s.empty() && m_chapter && m_chapter->IsFightCard() ? TourMode::FC : TourMode::PvE;
}

bool QuestData::IsUnlockedForCSS() const
{
    const Tour tour = CurrentCSSTourData();
    return m_chapter && m_chapter->IsUnlocked(tour ? tour->difficulty : m_difficulty);
}

static bool IsOpenInBook(const Ptr<Chapter_R46>& chapter)
{
    const Ptr<Book_R46> book = chapter ? chapter->Book() : nullptr;
    if (!book || book->GetBookState() != BookState::ACTIVE || chapter->GetChapterState(*book) != ChapterState::ACTIVE) return false;
    const Ptr<BookProgress_R46> progress = PVEUtils_R46::GetBookProgressById(book->ID);
    return chapter->diff == 0 || (progress && progress->IsChapterUnlocked(chapter->diff, chapter->ChapterID));
}

bool QuestData::IsActiveForCSS() const
{
    if (!ChapterR46s.empty()) {
        if (!CurrentCSSTourData()) return false;
        if (ChapterR46s.Any([](const Weak<Chapter_R46>& chapter) { return IsOpenInBook(chapter.Lock()); })) return true;
    }
    return IsUnlockedForCSS() && m_chapter->IsTimeActiveForCSS();
}

bool QuestData::IsCSSCompleted() const { return !CurrentCSSTourData() || CurrentCSSTourData()->IsCompleted(); }
bool QuestData::IsCSSCompletedR46(const std::string& bookId) const
{
    return !CurrentCSSTourData() || CurrentCSSTourData()->GetClaimedTimestampR46(bookId) != -1;
}
bool QuestData::IsCSSCompletedForCurrentSchedule(const Ptr<CSSTourDataSchedule_R44>& schedule) const
{
    return CurrentCSSTourData() && CurrentCSSTourData()->IsCompletedForCurrentSchedule(schedule);
}
const List<std::string>* QuestData::GetAllCSSList() const { return CurrentCSSTourData() ? &CurrentCSSTourData()->CSSList : nullptr; }

// The quests of the same event in the chapter.
static List<Tour> ToursBeside(const QuestData& quest)
{
    List<Tour> tours;
    const Tour own = quest.CurrentCSSTourData();
    if (!own || !quest.Chapter()) return tours;
    for (const Ptr<QuestData>& other : quest.Chapter()->QuestsWithDifficulty(own->difficulty))
        if (const Tour tour = other->CurrentCSSTourData(); tour && tour->rbeID == own->rbeID) tours.Add(tour);
    return tours;
}

bool QuestData::IsCSSQuestsCompleted() const
{
    return !ToursBeside(*this).Any([](const Tour& tour) { return !tour->IsCompleted() && tour->GetCurrentSchedule(); });
}

// ---- Times

int QuestData::GetTourStartTimeForCSS() const { return ChapterR46s.empty() && m_chapter ? int(m_chapter->GetCSSTourStartTime()) : 0; }
int QuestData::GetTourTimeLeftForCSS() const { return ChapterR46s.empty() && m_chapter ? int(m_chapter->CheckChapterAvailability()) : 0; }
bool QuestData::ShouldShowTimerForCSS() const { return !ChapterR46s.empty() || (m_chapter && m_chapter->IsPersistentTour()); }

// ---- How much of the bonus the player has

static Progress ProgressOf(const CSSTourDataBase_R48& tour, int claimedAt)
{
    const int most = tour.GetHighestRBECurrencyBonus();
    return {most > 0 ? tour.GetRBEPointBonusForPvE(claimedAt) : 0, most};
}

static void Add(Progress& sum, Progress more)
{
    sum.leftVal += more.leftVal;
    sum.rightVal += more.rightVal;
}

Progress QuestData::GetPvETourProgressionDataForCSS() const
{
    const Tour tour = CurrentCSSTourData();
    return tour ? ProgressOf(*tour, tour->GetClaimedTimestamp(*this)) : Progress();
}
Progress QuestData::GetPvETourProgressionDataForCSSR46(const std::string& bookId) const
{
    const Tour tour = CurrentCSSTourData();
    return tour ? ProgressOf(*tour, tour->GetClaimedTimestampR46(bookId)) : Progress();
}

// A fight card counts its matches; other chapters, and cards that are over, the bonuses of their quests.
Progress QuestData::GetTourProgressionDataForCSS(std::string_view) const
{
    if (!m_chapter || !m_chapter->IsFightCard()) return {};
    Progress sum;
    if (const Ptr<MapNodeTemplateData> map = ChapterManager::Instance()->GetChapterMapTemplateData(m_chapter->ID, 0))
        for (const auto& [id, node] : map->MapNodesAssignDict()) sum.rightVal += node->NodeType == CylinderMapNodeType::Quest;
    if (const Ptr<FightCard> card = FightCardManager::Instance()->GetFightCardOfChapterID(m_chapter->ID)) {
        sum.leftVal = sum.rightVal - card->GetNextUnlockedQuestIndex();
        return sum;
    }
    const Tour own = CurrentCSSTourData();
    if (!own) return sum;
    for (const Ptr<QuestData>& quest : m_chapter->QuestsWithDifficulty(own->difficulty))
        if (const Tour tour = quest->CurrentCSSTourData(); tour && tour->rbeID == own->rbeID)
            Add(sum, quest->GetPvETourProgressionDataForCSS());
    return sum;
}

Ptr<Chapter_R46> QuestData::FindChapterR46(std::string_view bookId, std::string_view chapterId) const
{
    for (const Weak<Chapter_R46>& known : ChapterR46s) {
        const Ptr<Chapter_R46> chapter = known.Lock();
        if (chapter && chapter->ChapterID == chapterId && chapter->Book() && chapter->Book()->ID == bookId) return chapter;
    }
    return nullptr;
}

Progress QuestData::GetTourProgressionDataForCSSR46(const std::string& bookId, std::string_view chapterId) const
{
    Progress sum;
    const Tour own = CurrentCSSTourData();
    const Ptr<Chapter_R46> chapter = own ? FindChapterR46(bookId, chapterId) : nullptr;
    if (!chapter) return sum;
    for (const Ptr<Quest_R46>& inBook : chapter->Quests) {
        const Ptr<QuestData> quest = QuestDataManager::GetDataWithDifficulty(inBook->QuestID, chapter->diff);
        const Tour tour = quest ? quest->CurrentCSSTourData() : nullptr;
        if (tour && tour->rbeID == own->rbeID) Add(sum, quest->GetPvETourProgressionDataForCSSR46(bookId));
    }
    return sum;
}

void QuestData::SetClaimedStateDictR46(const Value& claims, const std::string& bookId)
{
    ClaimedCSSDict = claims;
    MakeTours(/*insideCSSTab=*/false);
    if (!m_tours || !claims.IsMap()) return;
    for (const Tour& tour : *m_tours)
        if (claims.Contains(tour->rbeID)) tour->SetClaimedTimestampR46(TFUtils::LoadInt(claims, tour->rbeID, 0), bookId);
}

// ---- Its line in the list of tours

void QuestData::SetTourProgressionForCSS(
    Progress progress, const Ref<Text>& label1, const Ref<Text>& label2, const Ref<Slider>& slider) const
{
    if (!m_chapter || !label1) return;
    if (m_chapter->IsFightCard()) {
        if (!label2) return;
        label1->SetText(ZQXLocalization::Get("!!R44_WRAPPER_CSS_TAB_CARDBATTLELEFT"));
        return label2->SetText(Format("{0}/{1}", progress.leftVal, progress.rightVal));
    }
    if (!slider) return;
    label1->SetText(EngineUtils::FormatTruncateLargeNum(progress.leftVal) + "/" + EngineUtils::FormatTruncateLargeNum(progress.rightVal));
    slider->SetValue(progress.rightVal > 0 ? float(progress.leftVal) / float(progress.rightVal) : 0);
}

static void WriteTitle(const Ref<Text>& label, const Ptr<ChapterData>& chapter, const Tour& tour)
{
    if (!label || !chapter || !tour) return;
    static constexpr const char* kModes[] = {"!!MODE_NORMAL", "!!MODE_HARD", "!!MODE_HELL"};
    const bool isKnown = tour->difficulty >= 0 && tour->difficulty < 3;
    label->SetText(ZQXLocalization::Get(chapter->Name()) + " - " + (isKnown ? ZQXLocalization::Get(kModes[tour->difficulty]) : ""));
}
static void ShowBanner(const Ref<Image>& image, const Ptr<ChapterData>& chapter)
{
    if (image && chapter && !chapter->CSSCardODL().empty())
        ZQXResourceManager::LoadOnDemandLooseTextureToImage(chapter->CSSCardODL(), image);
}
static Ptr<ChapterData> RowOf(const Ptr<Chapter_R46>& chapter)
{
    return chapter ? ChapterDataManager::Instance().GetData(chapter->ChapterID) : nullptr;
}

void QuestData::GetTourTitleForCSS(const Ref<Text>& label) const { WriteTitle(label, m_chapter, CurrentCSSTourData()); }
void QuestData::GetTourTitleForCSSR46(const Ref<Text>& label, std::string_view bookId, std::string_view chapterId) const
{
    WriteTitle(label, RowOf(FindChapterR46(bookId, chapterId)), CurrentCSSTourData());
}
void QuestData::GetBannerTextureForCSS(const Ref<Image>& image) const { ShowBanner(image, m_chapter); }
void QuestData::GetBannerTextureForCSSR46(const Ref<Image>& image, std::string_view bookId, std::string_view chapterId) const
{
    ShowBanner(image, RowOf(FindChapterR46(bookId, chapterId)));
}

static void JumpTo(const Ptr<ChapterData>& chapter, const std::string& quest, int difficulty)
{
    DeepLinkManager::Instance()->JumpToPvEChapter(chapter, quest, difficulty, /*openPreparation=*/false);
    DeepLinkManager::Instance()->StartDeepLinkJump(/*shade=*/true);
}

void QuestData::DeepLinkToTourForCSS() const
{
    const Tour tour = CurrentCSSTourData();
    if (!m_chapter || !tour) return;
    if (m_chapter->VipReq() < 1 || VipUltil_R25::VerifyHasFunction(m_chapter->VipReq(), nullptr))
        JumpTo(m_chapter, std::string(ID), tour->difficulty);
}
void QuestData::DeepLinkToTourForCSSR46(std::string_view bookId, std::string_view chapterId) const
{
    const Ptr<Chapter_R46> chapter = FindChapterR46(bookId, chapterId);
    if (!chapter || !CurrentCSSTourData()) return;
    DeepLinkManager::Instance()->JumpToPvEChapterR46(chapter, chapter->diff);
    DeepLinkManager::Instance()->StartDeepLinkJump(/*shade=*/true);
}

std::string QuestData::GetBadgeID() const { return m_chapter ? std::string(m_chapter->ID) : ""; }

// Quests before fight cards, easy ones first, then as their chapters come.
int QuestData::CompareTo(const ICSSTour_R44& other) const
{
    if (const int byMode = ICSSTour_R44::CompareTo(other)) return byMode;
    const auto* quest = dynamic_cast<const QuestData*>(&other);
    const Tour own = CurrentCSSTourData(), theirs = quest ? quest->CurrentCSSTourData() : nullptr;
    if (own && theirs && own->difficulty != theirs->difficulty) return own->difficulty - theirs->difficulty;
    if (!quest || !m_chapter || !quest->m_chapter || m_chapter->IsFightCard()) return 0;
    if (m_chapter->QuestLine() != quest->m_chapter->QuestLine()) return int(m_chapter->QuestLine()) - int(quest->m_chapter->QuestLine());
    return m_chapter->ShortID() - quest->m_chapter->ShortID();
}
