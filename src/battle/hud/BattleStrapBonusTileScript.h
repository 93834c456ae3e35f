#pragma once
#include "engine/core/Ptr.h"
#include "engine/scene/Component.h"

class BuffData;
class Image;
class Text;
class UITweenController;

// The last icon in a side's row of buffs: its superstar may get an extra turn. It shows while that happens.
class BattleStrapBonusTileScript : public Component {
    COMPONENT(BattleStrapBonusTileScript, Component)
public:
    void Populate(const Ptr<BuffData>& buff);
    void SetActive();
    void NotActive();

    Ref<Image> Icon;
    Ref<UITweenController> TweenShow;
    Ref<Text> descriptionText;
    Ref<SceneObject> ObjIcon, ObjStrapbonus;
    Ptr<BuffData> buffData;
};
