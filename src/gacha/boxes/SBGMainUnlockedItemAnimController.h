#pragma once
#include "engine/core/List.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"

class Image;
class Material;
class SBGHomeScrollerController;
class SBGStarRow;
class Sprite;
class UITweenController;
class ZQXText;

// Shows how one prize of the open social box is unlocked.
class SBGMainUnlockedItemAnimController : public Component {
    COMPONENT(SBGMainUnlockedItemAnimController, Component)
public:
    void Populate(int itemIndex);

    List<Ref<Image>> textures, shardImages; // a shard has a frame
    Ref<SBGStarRow> stars;
    Ref<UITweenController> tweenUnlocked;
    Ref<SceneObject> lockIcon, effect;
    Ref<Image> progress;
    Ptr<Sprite> grayProgressBar, blueProgressBar;
    Ref<ZQXText> unlockInfoText, progressValue;
    Ref<SBGHomeScrollerController> sbgHomeScroller;

private:
    void SetGrey(bool isGrey);
    Routine Unlock();

    RoutineHandle m_unlock;
};
