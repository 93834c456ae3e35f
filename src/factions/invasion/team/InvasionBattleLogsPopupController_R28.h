#pragma once
#include "engine/core/Enum.h"
#include "engine/core/List.h"
#include "ui/lists/MultiViewScrollerController.h"
#include "ui/stack/UIScreen.h"

class BattleLogTile;
class DropDownMenu;
class Image;
class InvasionBattleLog_R28;
class InvasionBattleLogElement_R28;
class InvasionMapUIStatisticController_R28;
class InvasionTeamData_R28;
class Sprite;
class Text;
class UITabManager;
class UITweenController;
class WrestlerData;

// The battles that a team has fought in the invasion, as rows. "tab" is the team whose log opens; the last tab is for one of another
// faction.
class InvasionBattleLogsPopupController_R28 : public UIScreen {
    COMPONENT(InvasionBattleLogsPopupController_R28, UIScreen)
public:
    static constexpr const char* prefabName = "frontEnd_invasion_battlelogs_popup_r28";
    ENUM_IN_CLASS(FilterType, All = 0, Offend, Defend)

    void Setup() override;
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void OnEnabled() override;
    void OnClickFilterOpen();

private:
    void PopulateTabHeader();
    void OnTabChanged(int tab);
    void GetBattleLogSuccess(const Value& payload);
    void OnClickFilterType(int filter);
    void UpdateDataAfterFilterBy();
    void RefreshList();

    static inline FilterType mFilterType = FilterType::All; // as the player has left it

    // Parts of the template
    Ref<UITabManager> tabManager;
    Ref<MultiViewScrollerController> logsScroller;
    Ref<InvasionMapUIStatisticController_R28> factionStatistic;
    Ref<SceneObject> txtNoResult;
    Ref<Text> txtFilterButton;
    Ref<DropDownMenu> filters;
    Ref<UITweenController> FilterRefresh_Show, FilterRefresh_Hide;

    int mSelectedTab = 0;
    std::string mCurrentTeamId;
    List<Ptr<BattleLogTile>> mBattleLogTiles;
};

// A battle as a row: on the left the team whose log it is.
class BattleLogTile : public MultiViewScrollerData {
public:
    BattleLogTile(const Ptr<InvasionBattleLog_R28>& log, bool isAttack, Color foesColor)
        : logData(log), isAttack(isAttack), foesColor(foesColor)
    {
    }
    std::string GetPrefabName() const override { return "frontEnd_invasion_battlelog_tile_r28"; }

    const Ptr<InvasionBattleLog_R28> logData;
    const bool isAttack; // by that team
    const Color foesColor;
};

// One of its superstars. Who is lent to subscribers has a frame of his own.
class InvasionBattleLogWrestlerTileController_R28 : public Component {
    COMPONENT(InvasionBattleLogWrestlerTileController_R28, Component)
public:
    void Populate(const Ptr<WrestlerData>& superstar); // may be none

private:
    Ref<Image> imgWrestler;
    Ref<SceneObject> imgFrameRarity, imgFrameSpecial;
    Ptr<Sprite> defaultWrestlerIcon;
};

class InvasionBattleLogTileController_R28 : public ScrollerTileCellView {
    COMPONENT(InvasionBattleLogTileController_R28, ScrollerTileCellView)
public:
    void SetData(const Ptr<ScrollerDataBase>& row) override;

private:
    static void Fill(const InvasionBattleLogElement_R28& side, const Ref<Text>& name, const Ref<Text>& talent,
        const List<Ref<InvasionBattleLogWrestlerTileController_R28>>& portraits);

    Ref<Text> txtCityName, txtTimeStamp, txtBattleLogType;
    Ref<Text> txtLeftPlayerName, txtLeftTotalTalent, txtRightPlayerName, txtRightTotalTalent;
    Ref<Image> bgOpponent;
    List<Ref<InvasionBattleLogWrestlerTileController_R28>> leftWrestlerIcons, rightWrestlerIcons;
    Ref<SceneObject> txtWon, txtLost;
};
