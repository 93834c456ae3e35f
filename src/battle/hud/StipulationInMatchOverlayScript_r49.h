#pragma once
#include "engine/input/PointerEvent.h"
#include "ui/stack/UIScreen.h"

class Animator;
class BattleScoreItem;
class Chapter_R46;
class GridLayoutGroup;
class Image;
class ZQXText;

// What scores in a match of an event, before it begins. It goes by itself after 5 s, or with a push upwards.
class StipulationInMatchOverlayScript_r49 : public UIScreen {
    COMPONENT(StipulationInMatchOverlayScript_r49, UIScreen)
public:
    static constexpr const char* TEMPLATE_NAME = "frontEnd_Stipulation_InMatch_Overlay_r49";
    static constexpr size_t MAX_RULE_IN_ONE_ROW = 3;

    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void Populate();
    void Dismiss();
    void AddRuleRow(const List<Ptr<BattleScoreItem>>& rules, bool isFirstRow);
    static List<std::string> GetWinConditions(); // of the coming match, in words
    static bool IsScoringMatch(std::string_view winCondition, const Ptr<Chapter_R46>& chapter);

    Ref<ZQXText> titleLbl, subTitleLbl;
    Ref<GridLayoutGroup> grid;
    Ref<SceneObject> rowTemplate;
    Ref<Animator> animator;
    Ref<Image> bg_Frame;

private:
    Routine GoByItself();
    Routine Leave();

    RoutineHandle m_wait;
    bool m_isLeaving = false;
};

// Dismisses the overlay when a finger pushes it upwards.
class SwipeDetectionScript_r49 : public Component, public DragHandler, public EndDragHandler {
    COMPONENT(SwipeDetectionScript_r49, Component)
public:
    ENUM_IN_CLASS(DraggedDirection, Up = 0, Down, Right, Left)
    static DraggedDirection GetDragDirection(Vector2 way); // the larger part counts; a diagonal goes up or down

    void OnDrag(PointerEvent&) override {}
    void OnEndDrag(PointerEvent& event) override;
    void SwipeUpEvent();

    Ref<StipulationInMatchOverlayScript_r49> popupScript;
};
