#pragma once
#include "engine/core/List.h"
#include "engine/scene/Component.h"

class Text;
class UITweenController;

// A number that rises from a portrait: damage, or healing in green. Several at once take different ways.
class DamageIndicator : public Component {
    COMPONENT(DamageIndicator, Component)
public:
    void Setup(int side, int damage, bool isCritical); // below 0 it heals
    int GetTweenIndex(int side) const;

    void OnDestroyed() override;

    Ref<Text> damageLabel; // its first child is the mark of a critical hit
    List<Ref<UITweenController>> tweenControllers_P1, tweenControllers_P2;

private:
    void TweenDoneCallback();
    const List<Ref<UITweenController>>& TweensOf(int side) const { return side == 0 ? tweenControllers_P1 : tweenControllers_P2; }

    // Of each side: how many have begun since the last time that there was none, and how many there are.
    static inline int s_begun[2] = {}, s_running[2] = {};
    int m_side = -1; // while it plays
};
