#pragma once
#include "engine/scene/Component.h"
#include "superstars/Forward.h"

class Button;
class GachaEventData;
class Text;

// Names the loot that can bring a superstar, and leads there.
class RosterUpsellBannerTile : public Component {
    COMPONENT(RosterUpsellBannerTile, Component)
public:
    void UpdateGoToLootBanner(const std::string& lootID, const Ptr<WrestlerItem>& superstar, const Ref<SceneObject>& banner, bool show);
    void SetupSubPromotionBanner(); // a subscription brings it
    void OnClickGoToLoot();
    void OnClickMoreInfo();

    Ref<Text> GoToLootPrompt, SubGoToLootPrompt, GoToLootPromptTarget;
    Ref<Button> GoToLootButton, MoreInfoButton;

private:
    void OnGetGachaDetails(bool success, const Value&);

    Ptr<GachaEventData> loot_jump_event;
};
