#pragma once
#include "engine/core/Enum.h"
#include "engine/core/List.h"
#include "tutorial/NewbieTorvoQuestBadgeManager_R33.h"
#include "ui/stack/UIScreen.h"

class Button;
class ChapterData;
class FightCardSelectTile;
class Image;
class QuestData;
class ScrollView;
class Text;
enum class MenuType : int;

// The Fight tab: the ways to battle, the present tournament, the stars of the campaign, and the next quest at one tap.
class FightModeSelectController : public UIScreen {
    COMPONENT(FightModeSelectController, UIScreen)
public:
    ENUM_IN_CLASS(StackIndex, PVE = 0, PVP, WARS, LTE, Count)
    static const char* const DefaultQuestID; // the first of the campaign

    // ---- FightModeSelectController: the screen
    void Populate();
    void MenuShowFunc() { Populate(); }
    void SetStackCount(StackIndex entry, int count);
    void UpdateStackCountForPVE();
    void PVPRefresh();
    void PopulateQuickNavInfo();
    void PopulateFightCards();
    bool EnterFightCard(std::string_view chapterId);
    void ShowBusy();
    void HideBusy();
    void DeactivateSelect() { SelectActivated = false; }
    void RefreshTorvoQuestUI();
    bool IsActiveLTToursTorvoQuest() const;
    const Ptr<QuestData>& QuickNavQuest() const { return mQuickNavQuest; }

    void OnClickQuickNav();
    void ClickCircuitSelect();
    void ClickCircuitSelectMissions();
    void ClickVersus();
    void ClickBoss();
    // Whether his league is yet to come: until then nobody can say what is locked. The press follows by itself once it is there.
    static bool WaitsForLeague(Component& pressed, Callback<> press);

    void Setup() override;
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    Routine PopRoutine() override;
    using UIScreen::OnFocus;
    void OnFocus() override;
    void OnFocusAfterClickBack() override;
    void OnEnabled() override;
    void OnFrame() override;
    void OnDestroyed() override;

    bool fightCardRefreshOnFocus = false;

    // ---- NextQuestSearch
    // As long as it lives, the player is where his next match waits: who has all stars goes on where it is harder. Then his own choice
    // is back: he may want an easier match again.
    struct AtNextMatch {
        AtNextMatch();
        ~AtNextMatch();
        const int chosen, played, difficulty;
    };
    static Ptr<QuestData> FindNextQuest_R33();
    static Ptr<QuestData> FindWithoutAllStars(int difficulty);                // the first open one of the road
    static bool IsRoadDone(const Ptr<QuestData>& next);                       // nor one where it is harder
    static Ptr<QuestData> FindFurthestQuest(const Ptr<ChapterData>& chapter); // without one, of the furthest chapter
    static void PopulateMapNodeData(const Ptr<ChapterData>& chapter);
    static bool CheckMainPath(const QuestData& quest, const Ptr<ChapterData>& chapter);
    static std::string GetTotalPVEStarProgression();
    static float GetLeagueProgress(const List<Ptr<ChapterData>>& chapters, int& total, int& complete);

private:
    static Ptr<QuestData> FindNextOfLast();
    void DoPVPRefresh();
    Routine RefreshWhenUnblocked();
    Routine BackWhenIdle();
    void OpenCircuits(bool enabled, const char* maintenance, MenuType mode);
    void OnScreenPostPushed(Ref<UIScreen> screen);
    void OnFightCardEnd(const Ref<FightCardSelectTile>& tile);
    Ref<FightCardSelectTile> GenerateFightCard(int position);

    List<Ref<Text>> StackText;
    List<Ref<SceneObject>> StackRootNode;
    List<Ref<Button>> Buttons;
    Ref<Text> NotorietyAmountText, PvPTournamentName, PvPTournamentTimer, CompRateRoadStarsText, QuestName, NextOpponent, NextHeading;
    Ref<SceneObject> NotorietyDisplayObject, TimerBlade, QuickNavParent, PVEMaintenanceSection, LTEMaintenanceSection,
        PVPMaintenanceSection, fightCardRoot, fightCardTemplate;
    Ref<Image> PvPTournamentArt, NextSkylineImage, NextPortrait;
    Ref<ScrollView> Scroller;
    List<TorvoBadgeData> mTorvoQuestBadges;
    List<Ref<FightCardSelectTile>> mFightCardTiles; // by position
    Ptr<QuestData> mQuickNavQuest;
    int mQuickNavDifficulty = 0;
    bool SelectActivated = false, mIsBusyShown = false;
    float totalElapsedSecond = 0, timeToCheck = 2;
};
