#pragma once
#include "app/home/MenuType.h"
#include "engine/core/Map.h"
#include "ui/stack/UIScreen.h"

class Chapter_R46;
class ChapterData;
class CircuitTileCell;
class CircuitTileScript_r25;
class Image;
class ScrollerController;
class ScrollerDataBase;
class ScrollerTileCellView;

// The entry to the campaign: its books, or the chapters that are open for a while. "mode" says which.
class PVECircuitSelectController : public UIScreen {
    COMPONENT(PVECircuitSelectController, UIScreen)
public:
    void Populate(std::string focus);
    void SelectCircuitTile(const Ptr<CircuitTileCell>& cell, bool byDeepLink);
    void SetLastSelectedLeague(const Ptr<ChapterData>& chapter);
    // The map asks for these; whoever comes here next sees them.
    static void SetBookUnlockSequence(const std::string& bookId);
    static void SetBookCompleteSequence(const std::string& chapterId);
    static List<Ptr<ChapterData>> ChaptersToShow(MenuType mode);
    static bool TellIfOver(const Ptr<ChapterData>& chapter);         // a tour may end while the player looks at it
    static bool TellIfOver(const Chapter_R46& chapter);              // and so may a chapter of the open book
    static void StartLeagueNotActiveSequence();                      // tells that a chapter has closed
    Ptr<CircuitTileCell> GetCircuitCell(std::string_view key) const; // a book's id, or a chapter's without one
    bool CenteringPanel(std::string_view key);
    Ref<CircuitTileScript_r25> GetCircuitTileObject(std::string_view key) const;
    Ref<SceneObject> GetCircuitObject(std::string_view key) const; // its button
    Ref<CircuitTileScript_r25> GetFirstCircuitTileScript() const;
    static void LoadTexture(const std::string& path, const Ref<Image>& image);
    MenuType GetCurrentBattleMode() const { return currentMode; }
    void OnClickBack();
    void MenuShowFunc();
    void MenuHideFunc();

    void Setup() override;
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void PostTween() override;
    void Back() override;
    using UIScreen::OnFocus;
    void OnFocus() override;
    void OnFocusAfterClickBack() override;

    MenuType currentMode = MenuType::None;
    Ptr<ChapterData> FocusChapter; // chosen last
    List<Ptr<CircuitTileCell>> mCircuitCellList;
    bool SelectActiated = false;                               // a tile handles a tap
    Map<std::string, List<std::string>> subscriptionToursDict; // books, and the subscriptions that open them

    Ref<ScrollerController> Scroller;
    Ref<SceneObject> emptyNote;

private:
    void AddCell(const Ptr<ChapterData>& chapter, bool isBook, const std::string& serverBook);
    void PopulateCircuitTile(Ref<ScrollerTileCellView> view, Ptr<ScrollerDataBase> data, Ref<SceneObject> object);
    void CheckLimitedTimeEvent();
    void OnProgress(bool success, const Value& reply);
    bool StartBookSequence(); // false without one to show here
    Routine BookSequence(Ptr<CircuitTileCell> cell);
    Routine BackWhenIdle();

    bool mIsSelectedCircuit = false, mDefaultHideOnFocusLost = false;
    RoutineHandle m_sequence;
    std::string mFocusChapter;
    int Refresh_Retry_Count = 0; // replies to requests for newer progress
};
