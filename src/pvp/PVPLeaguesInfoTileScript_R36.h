#pragma once
#include "engine/core/List.h"
#include "engine/core/Math.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"

class Image;
class Slider;
class UITweenController;
class VersusLeagueData;
class ZQXText;

// One league of the showdowns. The hub shows the player's own as its banner, with the coins that he has earned in this period and the
// time until they count anew; the list of all leagues has a tile for each.
class PVPLeaguesInfoTileScript_R36 : public Component {
    COMPONENT(PVPLeaguesInfoTileScript_R36, Component)
public:
    void SetData(bool inMainScreen, bool isPlayers);
    void Populate(const Ptr<VersusLeagueData>& league); // none on the hub: the player does not take part yet
    void ShowVsCurrencyProgress();

    // The banner leaves and comes when the player changes his league.
    void Show(bool fromLeft);
    void Hide(bool toLeft);

    void OnTapViewLeaguesInfo();

    void OnEnabled() override;

    // Parts of the template
    Ref<Slider> vsBar;
    Ref<Image> leagueIcon;
    List<Ref<Image>> ColorTintList; // in the league's colour
    Ref<ZQXText> leagueName, notorietyRange, vsProgressTxt, resetTxt, dailyTxt;
    Ref<SceneObject> youImg, showDetailBtn;
    Ref<SceneObject> newcomerNote; // in the place of the coins, for who has not joined
    Ref<UITweenController> EnterFromLeftTween, EnterFromRightTween, ExitLeftTween, ExitRightTween;

private:
    bool ShouldShowVsProgress() const { return isMainScreen || areYou; }
    void DisplayPanel(bool isActive);
    void CalculateRefreshTime();
    Routine CountResetTime();

    bool isMainScreen = false, areYou = false, mIsShown = true;
    Ptr<VersusLeagueData> leagueDataCache;
    RoutineHandle m_countdown;
};
