#pragma once
#include "engine/core/Enum.h"
#include "items/posters/MomentPosterFilterType.h"
#include "superstars/Forward.h"
#include "ui/stack/UIScreen.h"

class InfoDetailTabController_R57;
class LevelUpTabController_R57;
class MomentPosterEvolveTabController;
class MomentPosterItem;
class UITabManager;

// One moment poster: what it gives and needs, its levels, and its next star.
class MomentPosterDetailController_R57 : public UIScreen {
    COMPONENT(MomentPosterDetailController_R57, UIScreen)
public:
    ENUM_IN_CLASS(TabDetail, InfoTab = 0, LevelUpTab, EvolveTab)
    // Parameters
    static constexpr const char *Moment_Poster_Info = "moment_Poster_Info", // Ptr<MomentPosterItem>
        *Moment_Poster_Sort_Type = "moment_Poster_Sort_Type", *Decending_Sort = "decending_Sort",
                                *GotoFromDeepLink = "go_to_from_deepLink",   // true: there are no others to leaf through
                                    *SpecificWrestler = "specific_wrestler"; // Ptr<WrestlerItem>: for whom it is shown

    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void OnFocus() override;
    void OnEnabled() override;

    void OnClickInfoTab();
    void OnClickLevelUpTab();
    void OnClickEvolveTab();

    void UpdateStatePoster();           // which tabs are open
    void DisplayArrowBadge(bool shown); // it can rise
    void UpdatePosterItem(const Ptr<MomentPosterItem>& poster) { momentPosterItem = poster; }
    bool IsGotoFromDeepLink() const { return isGotoFromDeepLink; }

    bool IsActiveVFXLevelUp = false; // it has just risen, and the first tab shows that

    // Parts of the template
    Ref<UITabManager> tabManager;
    Ref<SceneObject> infoTabTemplate, levelUpTabTemplate, evolveTabTemplate, tabAnchor, lockButtons, arrowAnchor;

private:
    template <class Tab>
    void Open(Ref<Tab>& tab, const Ref<SceneObject>& source, TabDetail which);
    void HandleOnSetLevelUpSuccess(int64_t exp);
    Routine ShowLevelUp();

    Ref<InfoDetailTabController_R57> m_infoTab;
    Ref<LevelUpTabController_R57> m_levelUpTab;
    Ref<MomentPosterEvolveTabController> m_evolveTab;
    Ref<SceneObject> m_arrow;
    Ptr<MomentPosterItem> momentPosterItem;
    MomentPosterFilterType posterFilterType = MomentPosterFilterType::Rarity;
    bool isDecendingSort = false, isGotoFromDeepLink = false;
    Ptr<WrestlerItem> specificWrestler;
    TabDetail currentTab = TabDetail::InfoTab;
};
