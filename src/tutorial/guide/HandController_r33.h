#pragma once
#include "engine/core/List.h"
#include "engine/core/Math.h"
#include "engine/scene/Component.h"

class Image;
class UITweenController;
class ZQXText;

// Shows a new player how two gems are swapped: a hand slides once from the second cell to the first.
class HandController_r33 : public Component {
    COMPONENT(HandController_r33, Component)
public:
    void Populate(const List<Ref<SceneObject>>& newCells); // two at least
    void ShowHandAnimation();
    void HideHandAnimation();
    void OnFrame() override;

    float ACCELERATION = 200, MAX_VELOCITY = 200; // units of the canvas
    float FADEIN_SPEED = 2, FADEOUT_SPEED = 3;    // of the whole in a second
    Ref<Image> hand;
    Ref<SceneObject> text, sparkEffect;
    Ref<UITweenController> showHandTween;

private:
    enum class Phase { Hidden, FadingIn, Sliding, FadingOut };
    Vector2 PlaceOf(size_t cell) const;
    void SetAlpha(float alpha);

    List<Ref<SceneObject>> cells;
    Phase m_phase = Phase::Hidden;
    float m_alpha = 0, m_velocity = 0;
    Vector2 m_place; // on the canvas
};
