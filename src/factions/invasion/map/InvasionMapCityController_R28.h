#pragma once
#include "engine/core/Enum.h"
#include "engine/core/Event.h"
#include "engine/core/Math.h"
#include "engine/core/Routine.h"
#include "factions/invasion/map/InvasionMapElementCityBase_R28.h"

#include <optional>

class CanvasGroup;
class InvasionMapBattleSlotData_R28;
class Sprite;
class InvasionSlotCoordinates;
enum class InvasionMapCityType : int;

// Shows itself for so many seconds. Without a picture it keeps that of its template.
class InvasionMapBubbleController_R28 : public Component {
    COMPONENT(InvasionMapBubbleController_R28, Component)
public:
    void Populate(const Ptr<Sprite>& picture, float seconds);

private:
    Ref<Image> img_Bubble;
};

// A city on the overview of an invasion, with all that happens to it. It follows the news by itself.
//
// A source for each topic: what it looks like and what can be done with it is here and in CityEffects.cpp, what its people say in
// CityBubbles.cpp.
class InvasionMapCityController_R28 : public InvasionMapElementCityBase_R28 {
    COMPONENT(InvasionMapCityController_R28, InvasionMapElementCityBase_R28)
public:
    using City = Ref<InvasionMapCityController_R28>;
    static inline Event<City> onSelectCity, onTargetCity; // tapped; marked by a leader of the player's team

    void Populate(int rotatedPosition, int elementIndex);
    bool HasCity() const { return bool(invasionElementData_R28); } // the server may know nothing of that place
    bool IsOwn() const;                                            // the player's team holds it
    bool IsHQ() const;
    int OwnerPosition() const; // as the player sees the map

    void OnClickCity();
    void FocusOnCity(); // as if it were tapped, a moment later
    void UpdateAllCityUI();
    void OnMapFocus(bool isFocused);                     // bubbles rest while another screen covers the map
    void ShowInfoFor(float cameraSize, bool showsNames); // labels, as far as there is room for them

    // ---- What can be done with it, and what happens to it
    void UpdateCityEffect();
    void ShowTapEffect();
    void HideTapEffect();

    // ---- What its people say
    ENUM_IN_CLASS(INVASION_BUBBLE_TYPE, EMPTY_CITY = 0, EMPTY_SLOT, PING, END, LOST, WIN, BATTLING, FINAL_NODE)
    void ShowBubble(INVASION_BUBBLE_TYPE type, const std::string& name);
    void InitBubbles(); // they say something now and then, as the phase has it
    void StopBubbleRoutine();
    void HideAllBubble();

    void OnEnabled() override;

private:
    static bool IsStrongDevice();
    bool IsCenter() const; // of the neutral land
    Routine TapSoon();
    void ShowLabels();
    void FindCity();
    void InitCity();
    void UppdateCityImage(InvasionMapCityType type);
    void UpdateCityCircleColor();
    void OpenOwner();

    void ShowCanAttackEffect();
    void ShowTargetEffect();
    void HideTargetEffect();
    Routine HideTargetEffectRoutine();
    void ShowInCenter(const List<Ref<SceneObject>>& effects, const Ref<SceneObject>& first, const Ref<SceneObject>& second);
    void ShowWhoseItWillBe();
    void ShowUnderContructor();
    void HideUnderContructor();
    Routine ShowTakenOver();
    void HideTakenOver();
    void UpdateTargetStatus(int until);
    void UpdateRemoveTarget();

    using Battle = Ptr<InvasionMapBattleSlotData_R28>;
    struct Sides {
        int attacker = 0, defender = 0; // positions
    };
    std::optional<Sides> SidesOf(const InvasionMapBattleSlotData_R28& battle) const;
    void StartInvasionBattleCallback(const Battle& battle);
    void EndInvasionBattleCallback(const Battle& battle);
    void UpdateCityBaseData(const InvasionSlotCoordinates& place);
    Routine SaySomething();
    Routine CloseBubbleCallback(float seconds);

    Ref<Image> img_Circle, img_City;
    Ref<SceneObject> TitleCityName, CityHealth, BottomBar, obj_Multiple;
    Ref<SceneObject> TapEffect, TapEffect_1, CanAttackEffect, CanAttackEffect_1, TargetEffect, UnderAttackEffect, UnderContructionEffect;
    Ref<SceneObject> prb_TakeOver, prb_UnderContructor, rootTakeOver, rootUnderContructor;
    Ref<SceneObject> prb_Bubble, root_BubbleLeft, root_BubbleRight;
    Ref<CanvasGroup> UIRoot;

    int def_team_position = 1, def_element_index = 0;
    int team_color = 1; // of its ring
    bool isShowInfo = false, isShowingInfo = false;
    bool isShowingBubble = false;
    bool m_showsEffects = true; // weak devices leave them out where many cities are in view
    RoutineHandle m_saying, m_closingBubble, m_takenOver, m_target;
};
