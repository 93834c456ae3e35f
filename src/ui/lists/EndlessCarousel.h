#pragma once
#include "engine/animation/Curve.h"
#include "engine/core/Event.h"
#include "engine/core/Routine.h"
#include "engine/input/PointerEvent.h"

class RectTransform;
class ScrollView;

// Tiles on an endless strip. The one in the middle is chosen. It sits on the strip's window, so that it feels the drags.
//
//     opponents->SetTiles(tiles);   // the first stands in the middle
//     opponents->onOpponentChanged += Bind(this, &MyScreen::ShowCurrent);
class EndlessCarousel : public Component, public BeginDragHandler, public EndDragHandler {
    COMPONENT(EndlessCarousel, Component)
public:
    void SetTiles(const List<Ref<SceneObject>>& tiles);
    int CurrentIndex() const { return mCurOpponentIndex; } // also while it turns
    void JumpTo(int index);
    virtual void Stop();
    void OnClickOpponentScrollArrow(bool forward);

    void OnBeginDrag(PointerEvent& event) override;
    void OnEndDrag(PointerEvent& event) override;
    void OnFrame() override;
    void OnDisabled() override { Stop(); }

    Event<> onOpponentChanged; // another one has come to rest in the middle

    // Parts of the template
    Ref<ScrollView> OpponentMatchScroller;
    Ref<RectTransform> OpponentMatchParent;
    Ref<SceneObject> DotRoot, DotPrefab;
    List<Ref<SceneObject>> MultipleOppDisplays; // off with a single one
    Curve ScrollSnapCurve;
    float cellWidth = 578;                                // from the middle of a tile to that of the next
    float ScrollAutoSpeed = 3000, ScrollSnapSpeed = 1100; // units per second
    float ScrollGridVelocityThreshold = 500;              // a slower swipe comes to rest

protected:
    virtual bool MayTurn() const { return true; }
    virtual void UpdateCurrent(); // follows the strip while it turns
    void SetPlace(float cell);    // cells count on beyond the last tile and below 0
    Routine BringToMiddle(int cell, float speed);

    RoutineHandle mScrollRout;

private:
    float GetPlace() const;
    int GetNearestCell() const;
    Routine Settle(int cell, float speed);
    Routine SettleAfterSwipe();

    List<Ref<SceneObject>> m_tiles;
    int mCurOpponentIndex = 0;
    bool m_isTurning = false;
};
