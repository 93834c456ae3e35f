#pragma once
#include "engine/core/ClassInfo.h"
#include "engine/core/Macros.h"
#include "engine/core/Ptr.h"
#include "engine/core/Ref.h"

class Image;
class RosterSuperstarDetailsController;
class Sprite;
class Text;
class ZQXText;

// One of the three buttons within the page of a superstar's details.
struct RosterDetailSubTab {
    RECORD(RosterDetailSubTab)
    void SetActiveBtn(bool active) const;
    void SetActiveStack(bool active, int count) const; // -1: the badge has no number
    bool CanPlayPulseFX() const { return !isClicked; }
    void SetTableTitle(std::string_view text) const;

    bool isClicked = false; // since this superstar is shown
    Ptr<Sprite> inactiveSprite, activeSprite;
    Ref<Image> mBackground;
    Ref<SceneObject> mStackParent;
    Ref<Text> mStackLbl;
    Ref<ZQXText> tabTitle;
};
