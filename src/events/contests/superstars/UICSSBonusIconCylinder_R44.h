#pragma once
#include "engine/scene/Component.h"

class CanvasGroup;
class CountdownController_R44;
class Image;
class QuestData;
class Text;
class UICSSBoostedIcon_R44;

// The bonus of a contest that a quest pays, on the map's panel about it.
class UICSSBonusIconCylinder_R44 : public Component {
    COMPONENT(UICSSBonusIconCylinder_R44, Component)
public:
    void UpdateCSSBonusIcon(const Ptr<QuestData>& quest); // hidden when it pays none
    void OnClick();                                       // tells whose it is, and until when
    void OnEnabled() override;

    Ref<CanvasGroup> canvasGroupRoot; // pale when the player may not earn it
    Ref<Text> mCSSBonusLbl;
    Ref<Image> mCSSPointBonus;        // what it pays
    Ref<SceneObject> mCSSIconEearned; // over a bonus that was claimed
    Ref<SceneObject> mCSSBoostedIconParent;
    Ref<CountdownController_R44> mCSSTimer; // of the highest bonus

private:
    void Refresh() { UpdateCSSBonusIcon(Ptr<QuestData>(m_quest)); }

    Ptr<QuestData> m_quest;
    Ref<UICSSBoostedIcon_R44> mCSSBoostedIcon;
};
