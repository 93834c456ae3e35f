#include "events/contests/ContestInfoTiles.h"

#include "core/ZQXLocalization.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Text.h"
#include "events/contests/RBECarouselData.h"
#include "events/contests/RBECarouselTile_R44.h"
#include "events/contests/RBEEventData.h"
#include "events/contests/RBEManager.h"
#include "items/RewardEntry.h"
#include "items/tiles/ItemManager.h"
#include "superstars/recruit/RecruitOffers.h"
#include "superstars/rows/PosterData.h"
#include "superstars/rows/WrestlerData.h"
#include "ui/stack/UITabManager.h"
#include "ui/TemplateParts.h"

DESCRIBE(RBEEventInfoFreeSSRowScript_R44)
{
    FIELDS(PosterSpawnPoint, freeCssDesc)
    BUTTONS(OnClickClaim)
}
DESCRIBE(RBEEventInfoTabButtonRowScript_R44)
{
    FIELDS(tabManager)
    OPERATIONS(OnClickTab)
}
DESCRIBE(FeederRBETasksHeader_R44) { FIELDS(tasksValue) }
DESCRIBE(RBEEventInfoCarouselRowScript_R44) { FIELDS(content, carouselItemTemplate) }

// ---- The present

void RBEEventInfoFreeSSRowScript_R44::Populate(const Ptr<RBEEventData>& event, Callback<> claim)
{
    claimCallback = std::move(claim);
    if (std::exchange(eventData, event) == event) return;
    Empty(PosterSpawnPoint);
    ItemManager::Instance()->PopulateItemPanel(
        PosterSpawnPoint, New<RewardEntry>(event->FreeCSSPosterID, 1, 0), {.posterMode = PosterTileMode::DisplayOnly});
    Write(freeCssDesc, ZQXLocalization::Get(event->FreeCSSDesc.empty() ? "!!R44_WRAPPER_MAIN_FREESS_TEXT" : event->FreeCSSDesc));
}

void RBEEventInfoFreeSSRowScript_R44::OnClickClaim()
{
    const Ptr<PosterData> poster = PosterDataManager::Instance().GetData(eventData->FreeCSSPosterID);
    if (const Ptr<WrestlerData> recruit = poster ? poster->WrestlerToRecruit() : nullptr) RegisterRecruitOffers(*recruit, "RBE");
    claimCallback();
}

// ---- The tabs

void RBEEventInfoTabButtonRowScript_R44::OnCreated()
{
    tabManager->onDynamicTabsGenerated += Bind(this, &RBEEventInfoTabButtonRowScript_R44::Show);
}

void RBEEventInfoTabButtonRowScript_R44::Populate(const State& state, Callback<Tab> select)
{
    m_state = state;
    SelectTabCallback = std::move(select);
    Show();
}

void RBEEventInfoTabButtonRowScript_R44::Show()
{
    const int tasks = int(Tab::TASKS), competitions = int(Tab::COMPETITIONS), superstars = int(Tab::CONTESTSS);
    tabManager->SetActiveTabR49(competitions, m_state.showCompetitionTab);
    tabManager->SetActiveTabR49(superstars, m_state.showcssTab);
    tabManager->ChangeButtonText(tasks, ZQXLocalization::Fill("!!R44_WRAPPER_TASKTAB", m_state.tasks));
    tabManager->SetStackCount(tasks, m_state.isTaskNew, /*showNumber*/ false);
    tabManager->SetStackCount(competitions, m_state.isCompetitionNew, false);
    tabManager->SetStackCount(superstars, m_state.isSuperstarNew, false);
    tabManager->switchTabButtons(int(m_state.tab), /*suppressEvent*/ true);
}

void RBEEventInfoTabButtonRowScript_R44::OnClickTab(int tab) { SelectTabCallback(Tab(tab)); }

void FeederRBETasksHeader_R44::Populate(int tasksCount) { Write(tasksValue, ZQXLocalization::Fill("!!R44_WRAPPER_TASKTAB", tasksCount)); }

// ---- The cards

void RBEEventInfoCarouselRowScript_R44::Populate(const Ptr<RBEEventData>& event)
{
    List<Ptr<RBECarouselData>> cards = RBEManager::GetListCarousel(event->ID);
    if (cards.Count() > event->CarouselLimit) cards.resize(size_t(event->CarouselLimit));
    List<std::string> ids;
    for (const Ptr<RBECarouselData>& card : cards) ids.Add(card->ID);
    if (ids == m_shown && m_eventID == event->ID) return;
    m_shown = ids;
    m_eventID = event->ID;
    Empty(content);
    for (const Ptr<RBECarouselData>& card : cards)
        Instantiate(carouselItemTemplate, content)->GetComponent<RBECarouselTile_R44>()->Populate(card, event);
}
