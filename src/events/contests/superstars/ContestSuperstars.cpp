// CSSManager_R44: the superstars of one contest, and where each of them earns more just now.
#include "app/profile/LKPVEProgressionData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/rules/BoostData.h"
#include "campaign/ChapterData.h"
#include "campaign/QuestData.h"
#include "engine/core/Sort.h"
#include "events/contests/RBEEventData.h"
#include "events/contests/RBEManager.h"
#include "events/contests/RBEPointMethodData.h"
#include "events/contests/RBEPointMethodEntry.h"
#include "events/contests/RBEUser.h"
#include "events/contests/superstars/CSSData_R44.h"
#include "events/contests/superstars/CSSManager_R44.h"
#include "events/contests/superstars/CSSTourDataSchedule_R44.h"
#include "events/contests/superstars/ICSSTour_R44.h"
#include "gacha/GachaEventDataManager.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"

namespace {

using Superstars = Map<std::string, Ptr<CSSData_R44>>;

// None for an id that is no superstar, era or stable.
Ptr<CSSData_R44> Take(Superstars& all, const std::string& id)
{
    // One object for each id, so that what tours, tasks and boosts add gathers on the same
    // superstar. A rejected id is not stored and gets checked again the next time.
    if (const Ptr<CSSData_R44> known = all.Get(id)) return known;
    const auto made = New<CSSData_R44>(id);
    if (!made->ValidateBeforeAddToList()) return nullptr;
    return all.Set(id, made);
}

// Whether a tour still pays. All quests of a chapter share the answer, since it takes a walk through them.
class OpenTours {
public:
    bool IsOpen(ICSSTour_R44& tour, const CSSTourDataBase_R48& bonus)
    {
        if (!bonus.GetCurrentSchedule() || !tour.IsActiveForCSS()) return false;
        // Modes other than PvE answer for themselves and skip the shared answer of the chapter.
        const auto* quest = tour.GetTourModeForCss() == ICSSTour_R44::TourMode::PvE ? dynamic_cast<const QuestData*>(&tour) : nullptr;
        if (!quest) return !tour.IsCSSCompleted();
        const std::string chapter = tour.GetBadgeID() + ":" + std::to_string(bonus.difficulty);
        // A pointer tells a stored "no" from a chapter not looked at yet; testing the value alone
        // would repeat the walk for each closed chapter.
        if (const bool* known = m_chapters.Find(chapter)) return *known;
        // Whether the chapter is reached is asked first, which spares the walk through its quests
        // when it is locked.
        return m_chapters.Set(chapter, IsReached(*quest, bonus.difficulty) && !quest->IsCSSQuestsCompleted());
    }

private:
    // The league may allow a chapter that the player has yet to come to: a tap would lead to a locked map.
    static bool IsReached(const QuestData& quest, int difficulty)
    {
        const Ptr<ChapterData> chapter = quest.Chapter();
        // A quest without a chapter, or in a ticketed event, counts as reached, as no unlocking is
        // asked of it.
        return !chapter || chapter->IsTicketedEventR46() || PlayerInfoScript::Progress().IsChapterUnlocked(difficulty, chapter);
    }

    Map<std::string, bool> m_chapters;
};

void AddTours(Superstars& all, const std::string& eventID, const List<Ptr<ICSSTour_R44>>& tours, Callback<const ICSSTour_R44&> drop)
{
    // Lives for this one call, so its stored answers can't outlast a change in progress between
    // two builds of the list.
    OpenTours open;
    // Runs from the last tour to the first, so a superstar is handed the later entries of the list
    // before the earlier ones.
    for (auto tour = tours.rbegin(); tour != tours.rend(); ++tour) {
        // With `true` a ContestTour leaves the manager's list alone when its data turns out
        // invalid; taking it out is then up to `drop`. The call may also switch the tour to the
        // contest that runs now, so the bonus has to be fetched before its event is compared.
        const Ptr<CSSTourDataBase_R48> bonus = (*tour)->GetCSSTourData(/*insideCSSTab*/ true);
        if (!bonus) {
            drop(**tour);
            continue;
        }
        if (bonus->rbeID != eventID) continue; // it pays in the contest before or after this one
        const bool isOpen = open.IsOpen(**tour, *bonus);
        const Ptr<CSSTourDataSchedule_R44> window = bonus->GetCurrentSchedule();
        const List<std::string>* ids = (*tour)->GetAllCSSList();
        for (const std::string& id : ids ? *ids : List<std::string>()) {
            // Take comes before the test of `isOpen`, so a superstar gets into the list even if
            // this tour is closed or used up for him; he just doesn't get the tour.
            const Ptr<CSSData_R44> superstar = Take(all, id);
            if (superstar && isOpen && bonus->IsActiveForCSS(id, window) && !bonus->IsCompletedForCSS(id)) superstar->AddTour(*tour);
        }
    }
}

void AddTasks(Superstars& all, const Ptr<RBEUser>& progress)
{
    for (const Ptr<RBEPointMethodEntry>& task : progress->GetAllMethodWithProgressList()) {
        const std::string id = task->Data()->GetCSSID();
        const Ptr<CSSData_R44> superstar = id.empty() ? nullptr : Take(all, id);
        // As with tours, a task that is not active still brings its superstar into the list.
        if (superstar && task->IsActiveForCSS(progress)) superstar->AddTask(task);
    }
}

void FindOwner(CSSData_R44& superstar)
{
    // The first match in the player's roster wins. For the superstar given as a present the same
    // group is enough; otherwise IsCSS decides, and it may accept more than one wrestler.
    for (const Ptr<WrestlerItem>& owned : PlayerInfoScript::Resources().Wrestlers) {
        const bool isFree = !superstar.cssFreePosterID.empty() && owned->Form->GroupID() == superstar.cssIdentifier;
        if (!isFree && !superstar.IsCSS(*owned->Form)) continue;
        superstar.CSSOwnedID = owned->Form->ID;
        return;
    }
    // Reached only when nobody owned fits, so this function never sets both an owned ID and a
    // gacha for one superstar.
    for (const Ptr<GachaEventData>& gacha : GachaEventDataManager::Instance().GetCurrentEventsForCSS()) {
        if (!gacha->IsCssAvaiableInGacha(superstar)) continue;
        superstar.GachaEventContainsCSS = gacha->ID;
        return;
    }
}

void AddBoosts(Superstars& all)
{
    for (const Ptr<BoostData>& boost : BoostDataManager::Instance().GetDatabase())
        if (const Ptr<CSSData_R44> superstar = all.Get(boost->WrestlerGroupID); superstar && boost->IsActive())
            superstar->AddBoostAttributeData(boost);
}

// What speaks for a place further up: the present, then what earns more now and is new, then who is at hand.
std::tuple<bool, bool, int, bool, bool> RankOf(const CSSData_R44& superstar)
{
    // Tuples compare from left to right, so a later field matters only when all before it are
    // equal. A superstar with an active tour who is not owned thus stands above an owned one with
    // neither tour nor task, and the start time decides before ownership does.
    return {!superstar.cssFreePosterID.empty(), superstar.HasActiveTour() || superstar.HasActiveTask(), superstar.mostRecentStartTour,
        !superstar.CSSOwnedID.empty(), !superstar.GachaEventContainsCSS.empty()};
}

} // namespace

List<Ptr<CSSData_R44>> CSSManager_R44::GetCSSDataList(std::string_view rbeID, const Ptr<FreeCSSData_R44>& freeCSSData)
{
    Superstars all;
    // Goes in first and without the validation in Take. When a tour or task names the same id
    // later, Take finds this object and the poster ID is kept.
    if (freeCSSData && !freeCSSData->FreeCSSGroupID().empty())
        all.Set(freeCSSData->FreeCSSGroupID(), New<CSSData_R44>(freeCSSData->FreeCSSGroupID()))->cssFreePosterID =
            freeCSSData->FreeCSSPosterID;

    const Ptr<RBEUser> progress = RBEManager::Instance()->GetRBEUser(rbeID);
    // Tours are filed under the event's own ID, while the user's progress is looked up with the
    // full one.
    const std::string eventID = RBEEventDataManager::WithoutPlayer(rbeID);
    // Without progress the event's own superstars and the tasks are left out, but the tours still
    // count.
    if (const Ptr<RBEEventData> event = progress ? progress->Event() : nullptr)
        for (const std::string& id : event->CSSList) Take(all, id);
    if (const List<Ptr<ICSSTour_R44>>* tours = GetTours(eventID)) // a copy: tours without a bonus leave it meanwhile
        AddTours(all, eventID, List<Ptr<ICSSTour_R44>>(*tours), [&](const ICSSTour_R44& tour) { RemoveTour(eventID, tour); });
    if (progress) AddTasks(all, progress);

    List<Ptr<CSSData_R44>> superstars;
    for (const auto& [id, superstar] : all) {
        // Has to come before the sorting, as RankOf reads the owner and the gacha set here.
        FindOwner(*superstar);
        superstars.Add(superstar);
    }
    if (!superstars.empty()) AddBoosts(all);
    // Greater ranks come first. Equal ones keep the order in which the map gave them, so the list
    // doesn't shuffle between calls with the same data.
    StableSort(superstars, [](const Ptr<CSSData_R44>& a, const Ptr<CSSData_R44>& b) { return RankOf(*a) > RankOf(*b); });
    return superstars;
}
