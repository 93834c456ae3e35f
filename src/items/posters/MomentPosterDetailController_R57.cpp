#include "items/posters/MomentPosterDetailController_R57.h"

#include "core/Follow.h"
#include "core/OptionalFields.h"
#include "engine/animation/Animator.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/RectTransform.h"
#include "items/EquipmentReports.h"
#include "items/posters/InfoDetailTabController_R57.h"
#include "items/posters/LevelUpTabController_R57.h"
#include "items/posters/MomentPosterEvolveTabController.h"
#include "items/posters/MomentPosterItem.h"
#include "superstars/model/SuperstarEvents.h"
#include "ui/effects/VFXManager.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/stack/UITabManager.h"
#include "ui/TemplateParts.h"

DESCRIBE(MomentPosterDetailController_R57)
{
    TEMPLATE("Prefabs/momentPoster_Detail_Popup");
    FIELDS(tabManager, infoTabTemplate, levelUpTabTemplate, evolveTabTemplate, tabAnchor, arrowAnchor)
    OPTIONAL_FIELDS(lockButtons)
    BUTTONS(OnClickInfoTab, OnClickLevelUpTab, OnClickEvolveTab)
}

static const ScreenFacts s_facts("momentPoster_Detail_Popup", {.barWhenLeft = TitleBarStays::WhenScreenComes});

Routine MomentPosterDetailController_R57::PushRoutine(Ptr<ScreenInfo> info)
{
    momentPosterItem = info->TryGet<Ptr<MomentPosterItem>>(Moment_Poster_Info);
    posterFilterType = info->TryGet<MomentPosterFilterType>(Moment_Poster_Sort_Type);
    isDecendingSort = info->TryGet<bool>(Decending_Sort);
    isGotoFromDeepLink = info->TryGet<bool>(GotoFromDeepLink);
    specificWrestler = info->TryGet<Ptr<WrestlerItem>>(SpecificWrestler);
    UpdateStatePoster();
    tabManager->OnClickTab(int(TabDetail::InfoTab));
    co_await UIScreen::PushRoutine(info);
}

void MomentPosterDetailController_R57::OnFocus()
{
    UIScreen::OnFocus();
    if (!momentPosterItem) return;
    if (m_infoTab && currentTab == TabDetail::InfoTab) OnClickInfoTab();
    if (m_levelUpTab && currentTab == TabDetail::LevelUpTab) OnClickLevelUpTab();
}

// What is active, or can be, has levels and stars.
void MomentPosterDetailController_R57::UpdateStatePoster()
{
    if (!momentPosterItem) return;
    const MomentPosterState state = momentPosterItem->State();
    const bool canBeActive = state == MomentPosterState::InActive && momentPosterItem->AbleToUnlockBoost();
    Switch(lockButtons, state != MomentPosterState::Active && !canBeActive);
}

// ---- Tabs

template <class Tab>
void MomentPosterDetailController_R57::Open(Ref<Tab>& tab, const Ref<SceneObject>& source, TabDetail which)
{
    Switch(m_infoTab, false);
    Switch(m_levelUpTab, false);
    Switch(m_evolveTab, false);
    if (!tab) tab = Instantiate(source, tabAnchor)->GetComponent<Tab>();
    Switch(tab, true);
    currentTab = which;
}

void MomentPosterDetailController_R57::OnClickInfoTab()
{
    if (!momentPosterItem) return;
    Open(m_infoTab, infoTabTemplate, TabDetail::InfoTab);
    m_infoTab->Populate(momentPosterItem->ID, this, posterFilterType, isDecendingSort, specificWrestler, false);
}
void MomentPosterDetailController_R57::OnClickLevelUpTab()
{
    if (!momentPosterItem) return;
    Open(m_levelUpTab, levelUpTabTemplate, TabDetail::LevelUpTab);
    m_levelUpTab->Populate(momentPosterItem->ID, this);
}
void MomentPosterDetailController_R57::OnClickEvolveTab()
{
    if (!momentPosterItem) return;
    Open(m_evolveTab, evolveTabTemplate, TabDetail::EvolveTab);
    m_evolveTab->Populate(momentPosterItem, this);
}

void MomentPosterDetailController_R57::DisplayArrowBadge(bool shown)
{
    if (shown && !m_arrow) {
        m_arrow = VFXManager::ReplaceAt(arrowAnchor, "R57/FX_UpArrow");
        if (const Ref<Animator> animator = m_arrow ? m_arrow->GetComponent<Animator>() : nullptr) animator->Play("AN_UpArrow");
    }
    Switch(m_arrow, shown);
}

// ---- After a level up

void MomentPosterDetailController_R57::OnEnabled()
{
    Follow(this, ICMultiplayerEvent::onSetLevelUpSuccess, &MomentPosterDetailController_R57::HandleOnSetLevelUpSuccess);
}

void MomentPosterDetailController_R57::HandleOnSetLevelUpSuccess(int64_t exp)
{
    IsActiveVFXLevelUp = bool(m_infoTab);
    StartRoutine(ShowLevelUp());
    LKAnalyticsManager::TrackMomentProgression("level_up", momentPosterItem, exp);
}
Routine MomentPosterDetailController_R57::ShowLevelUp()
{
    co_await Seconds(1);
    tabManager->OnClickTab(int(TabDetail::InfoTab));
}
