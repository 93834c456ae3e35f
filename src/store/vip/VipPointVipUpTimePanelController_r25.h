#pragma once
#include "engine/scene/Component.h"

class Image;
class Text;

// On a tile of the store: the VIP points that a package brings, with the player's bonus, and the VIP time.
class VipPointVipUpTimePanelController_r25 : public Component {
    COMPONENT(VipPointVipUpTimePanelController_r25, Component)
public:
    static constexpr const char* VipUptimeIconODL = "UI/Currency/UI_Vip_Uptime";
    void Populate(int points, int bonusPercent, int uptime); // seconds
    static std::string PointsText(int points, int bonusPercent);

    Ref<SceneObject> VipPointPanel, VipUptimePanel;
    Ref<Image> VipUptimeIcon;
    Ref<Text> VipPointText, UptimeText;
};
