#pragma once
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"

class AllianceUserData;
class Image;
class Sprite;
class Text;
class UIButtonScale;
class UITweenController;

// A figure in which a player takes pride. A tap explains it for a while.
class FactionPlayerProfileStatTileController : public Component {
    COMPONENT(FactionPlayerProfileStatTileController, Component)
public:
    void Populate(const std::string& title, const std::string& value, const std::string& desc, const Ptr<Sprite>& icon = nullptr);
    void OnClick();

    void OnDisabled() override { mInfoShowing = false; }

private:
    Routine Explain();

    Ref<Text> valueText, titleText, descText;
    Ref<Image> iconImage;
    Ref<UITweenController> showDescTween, hideDescTween;
    Ref<UIButtonScale> pressScale;
    float InfoShowSec = 5;
    bool mInfoShowing = false;
};

// How far a member of a faction has come, in three figures.
class FactionPlayerProfileStatSlotController : public Component {
    COMPONENT(FactionPlayerProfileStatSlotController, Component)
public:
    void Populate(const std::string& title, const Ptr<AllianceUserData>& data, bool isSmall);

private:
    Ref<SceneObject> largeTile, largeRoot, smallTile, smallRoot;
    Ref<Text> groupTitle;
};
