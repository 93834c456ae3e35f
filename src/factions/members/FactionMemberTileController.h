#pragma once
#include "ui/lists/ScrollerController.h"
#include "ui/popups/UIToolTipController.h"

class Button;
class CanvasGroup;
class FactionMemberTileData;
class Image;
class Sprite;
class Text;

// A member in the roster of a faction.
class FactionMemberTileController : public ScrollerTileCellView {
    COMPONENT(FactionMemberTileController, ScrollerTileCellView)
public:
    void Populate(const Ptr<FactionMemberTileData>& row);
    void OnClick();
    void OnTapTotalTalent();
    void OnTapNudge();

    void OnFrame() override;

private:
    void ShowPresence();
    void ShowNudge();

    Ptr<FactionMemberTileData> m_row;
    float timeUtilNextUpdate = 30; // s until the time of the last visit is written again
    Ref<Text> memberName, level, role, power, rank, lastOnline, helps;
    Ref<Image> lastOnlineIcon, roleIcon, roleGround, portrait;
    Ptr<Sprite> BgOnlineIcon, bgLastOnline, roleLeaderIcon, roleMemberIcon;
    Ref<SceneObject> ownFrame, selectedFrame, tooltipTarget;
    Ref<CanvasGroup> nudgeCanvasGroup;
    Ref<Button> nudgeBtn;
    UIToolTipController::Config tooltipConfig{.tailDirection = UIToolTipController::TailDirection::AutoUpDown};
};
