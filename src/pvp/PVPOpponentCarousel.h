#pragma once
#include "engine/animation/Curve.h"
#include "engine/core/Event.h"
#include "engine/core/Routine.h"
#include "engine/input/PointerEvent.h"

class Button;
class LKOpponentData;
class PVPOpponentMatchTileScript;
class RectTransform;
class ScrollView;
class Text;

// The opponents that the player can choose from, on an endless strip. Whoever stands in the middle is chosen. It shows all of them
// once before it lets itself be turned. It sits on the strip's window, so that it feels the drags.
class PVPOpponentCarousel : public Component, public BeginDragHandler, public EndDragHandler {
    COMPONENT(PVPOpponentCarousel, Component)
public:
    void PopulateOpponentsData(const List<Ptr<LKOpponentData>>& opponents);
    void PopulateLockedOpponent(const Ptr<LKOpponentData>& opponent); // of a revenge: nobody else
    void ScrollAuto();                                                // presents all of them, the first at the end
    void Stop();

    Ref<PVPOpponentMatchTileScript> Current() const; // none without opponents
    bool IsPresenting() const { return mIsAutoEnabled; }

    void OnClickOpponentScrollArrow(bool forward);

    void OnBeginDrag(PointerEvent& event) override;
    void OnEndDrag(PointerEvent& event) override;
    void OnFrame() override;
    void OnDisabled() override { Stop(); }

    Event<> onOpponentChanged; // another one has come to rest in the middle, or the presentation is over
    Callback<> onClickTalent;

    // Parts of the template
    Ref<ScrollView> OpponentMatchScroller;
    Ref<RectTransform> OpponentMatchParent;
    Ref<SceneObject> OpponentMatchPrefab, DotRoot, DotPrefab;
    Ref<Text> OpponentNumLabel;
    List<Ref<SceneObject>> MultipleOppDisplays; // off with a single opponent
    Curve ScrollSnapCurve;
    float ScrollAutoSpeed = 3000, ScrollSnapSpeed = 1100; // units per second
    float ScrollAutoStartDelay = 0.1f, ScrollAutoPauseDelay = 0.2f;
    float ScrollGridVelocityThreshold = 500; // a slower swipe comes to rest

private:
    void ShowTiles(const List<Ptr<LKOpponentData>>& opponents);
    float GetPlace() const; // of the middle, in cells, which count on beyond the last opponent and below 0
    int GetNearestCell() const;
    void SetPlace(float cell);
    void UpdateCurrent();
    Routine Present();
    Routine BringToMiddle(int cell, float speed);
    Routine Settle(int cell, float speed);
    Routine SettleAfterSwipe();

    List<Ref<PVPOpponentMatchTileScript>> mOpponents; // those beyond mOpponentCount are kept for later
    int mOpponentCount = 0, mCurOpponentIndex = 0;
    bool mIsAutoEnabled = false, m_isTurning = false;
    RoutineHandle mScrollRout;
};
