#pragma once
#include "engine/core/List.h"
#include "engine/scene/Component.h"
#include "store/vip/VIPLevelsData.h"

class Button;
class Image;
class Sprite;
class Text;

// Below a health pack: how much more it heals at the player's VIP level, and at the next one.
class SubVipHealthPackController_r25 : public Component {
    COMPONENT(SubVipHealthPackController_r25, Component)
public:
    void PopulateUI();
    void OpenCurrentVipInfoPopup();
    void OpenNextVipInfoPopup();
    void OpenSubscriptionOfferPopup();

    void OnEnabled() override;

    struct LevelButton {
        RECORD(LevelButton)
        Ref<Button> button;
        Ref<Image> image;
        Ref<Text> text, value;
    };

private:
    void SetVIPButtonData(const LevelButton& button, const ActiveVIPLevelsData& level) const;
    void OnPresented();

    List<ActiveVIPLevelsData> activeVipLevelsData;

    // ---- Template
    Ptr<Sprite> ActiveSprite, DeactiveSprite;
    LevelButton CurrentVip, NextVip;
    Ref<SceneObject> HealthPacksByLevelContainer, PromotionBarContainer, NormalVipState, MaxVipState;
};
