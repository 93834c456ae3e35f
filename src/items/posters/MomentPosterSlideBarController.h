#pragma once
#include "engine/animation/Tween.h"
#include "engine/scene/Component.h"

class MomentPosterItem;
class MomentPosterTileScript_R57;
class SimpleGestureDetection;
class WrestlerItem;

// A strip that shows the moment posters of one superstar in turn: every few seconds, or at a swipe.
class MomentPosterSlideBarController : public Component {
    COMPONENT(MomentPosterSlideBarController, Component)
public:
    void Popuplate(const List<Ptr<MomentPosterItem>>& posters, const Ptr<WrestlerItem>& superstar); // without posters it hides
    void OnSwipe(float direction); // -1, to the left, brings the next poster; 1 the one before
    void OnClick();
    void ShowNextMomentPoster(); // the one that the last swipe has chosen
    void SetSelectedDot();

    void OnFrame() override;

    // Parts of the template
    Ref<SimpleGestureDetection> gestureDetection;
    Ref<SceneObject> tileAnchor, tileTemplate;
    Ref<SceneObject> dotContainer, dotTemplate, selectedDot;
    float autoSwipeTime = 3; // seconds

private:
    void Clear();
    void FillTile();

    List<Ptr<MomentPosterItem>> m_posters;
    Ptr<WrestlerItem> m_superstar;
    Ref<MomentPosterTileScript_R57> m_tile;
    List<Ref<SceneObject>> m_dots;
    int currentMomentPosterIndex = 0;
    int currentDotIndex = 0; // goes round by itself, as there may be fewer dots than posters
    float timer = 0;         // since the last change
    Tween m_swipe;
};
