#pragma once
#include "engine/core/Routine.h"
#include "ui/popups/UIToolTipController.h"
#include "ui/stack/UIScreen.h"

class AudioClip;
class Image;
class SBGBoostActive;
class SBGBoostEntry;
class SBGBoostEntryGrid;
class SBGBoostSection;
class Text;

// The boosts of the open social box: those of the player, then those for all.
class SBGBoostViewController : public UIScreen {
    COMPONENT(SBGBoostViewController, UIScreen)
public:
    static constexpr const char* prefab_name = "frontEnd_sbg_boost_view";

    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;

    Ref<SBGBoostSection> boostSectionPrefab;
    Ref<SBGBoostEntryGrid> boostEntryGridPrefab;
    Ref<SceneObject> scrollviewContent, boostList, nothingToShow;

private:
    void AddSection(bool isShared);
};

// The same at the end of a draw.
class SBGBoostSummaryController : public SBGBoostViewController {
    COMPONENT(SBGBoostSummaryController, SBGBoostViewController)
public:
    static constexpr const char* prefab_name = "frontEnd_sbg_boost_summary";

    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void OnClickOK() { CloseScreen(); }
    void OnClickClose() { CloseScreen(); }
};

class SBGBoostSection : public Component {
    COMPONENT(SBGBoostSection, Component)
public:
    void Populate(const std::string& title, bool isShared);
    void OnClickInfoButton();

    Ref<Text> sectionTitle;
    Ref<SceneObject> toolTipTarget;
    Ptr<AudioClip> btnClickAudioSource;

private:
    Routine PlaceBubble();

    bool _cachedIsSharedBoost = false;
};

// The cards of a section. One that has ended leaves it.
class SBGBoostEntryGrid : public Component {
    COMPONENT(SBGBoostEntryGrid, Component)
public:
    void Populate(bool isPersonal);
    void MarkOutOfTime(int boostIndex);
    void ResetGridHeight();

    Ref<SBGBoostEntry> boostEntryPrefab;
    Ref<SceneObject> contentParent;
    float HEIGHT_PER_ENTRY = 100;

private:
    const List<Ptr<SBGBoostActive>>& Boosts() const;
    List<int>& OutOfTime() const; // places in the list above

    bool _cachedIsPersonalBoost = false;
};

class SBGBoostEntry : public Component {
    COMPONENT(SBGBoostEntry, Component)
public:
    void Populate(int index, bool isPersonal, const Ptr<SBGBoostActive>& boost, const Ref<SBGBoostEntryGrid>& grid);

    void OnFrame() override;

    Ref<Image> boostBackground, boostIcon;
    Ref<Text> boostDescription, boostTimer, boostValue;
    Ref<SceneObject> timerContainer, clockIcon, bonusFrame;
    Color activeColorBG, activeColorSharedBG, activeColorHighlight, activeColorSharedHighlight;
    Ref<Image> boostBackgroundTopHighlight, boostBackgroundBottomHighlight;

private:
    void Leave();

    Ptr<SBGBoostActive> cachedBoost;
    int boostIndex = 0;
    Ref<SBGBoostEntryGrid> cacheGrid;
    double timeCounter = 0;
};
