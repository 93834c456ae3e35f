#pragma once
#include "factions/invasion/InvasionMapNodeStateData.h"
#include "ui/stack/UIScreen.h"

class Button;
class Image;
class Text;

// The panel of a node on a city's map: who defends its places, one after the other, and the way to the fight. A tap on the node
// opens it with "MapNodeState".
class InvasionMapNodeInfoTileScript_r28 : public UIScreen {
    COMPONENT(InvasionMapNodeInfoTileScript_r28, UIScreen)
public:
    void PopulateSlotStateData(const Ptr<InvasionMapNodeStateData>& state, bool playTween);
    const Ptr<InvasionMapNodeStateData>& MapNodeState() const { return m_node; } // may be none
    bool IsOpen() const { return mInfoWindowActive; }
    bool IsAnyTweenActive() const;
    void CloseEventInfo();

    void OnClickSetDefensive(); // to the places, for those who defend and those who attack
    void ShowCityHealthInfoToolTip();

    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    Routine PopRoutine() override;
    void OnMenuChange(Callback<> done) override;
    void CloseScreen() override;
    void Back() override; // leaves the city, too
    using UIScreen::OnFocus;
    void OnFocus() override;
    void OnLostFocus() override;

    bool IsActive = false; // it has shown a node

private:
    void TweenCallback();
    void ShowButtons();
    Routine SlotWrestlerAnimation();
    void LoadSlotUI(const InvasionMapNodeSlotStateData& slot, InvasionMapSlotType type);
    void LoadSlotPlaceholder(InvasionMapSlotType type);
    void ResetSlot(); // nobody in its pictures

    // Parts of the template
    List<Ref<Image>> TagTeamImage;
    Ref<Image> SingleImage;
    List<Ref<SceneObject>> TagTeamFrames, EmptySlotTexts;
    Ref<SceneObject> SingleFrame, DefensiveStateContainer, SlotTalentContainer;
    Ref<Text> DefensiveSlotNameText, SlotNumberText, DefensiveStateText, SlotTalentText, SlotOwnerText, CityHealthText, GoLabel;
    Ref<Image> CityHealthFill;
    Ref<UITweenController> WrestlerShowTween, WrestlerHideTween, ShowTween, HideTween;
    Ref<Button> SetDefenseButton, GoButton;

    Ptr<InvasionMapNodeStateData> m_node;
    bool mInfoWindowActive = false;
    int m_shown = 0; // the place whose turn it is
    RoutineHandle mSlotWrestlerAnimation;
};
