#pragma once
#include "engine/core/Enum.h"
#include "ui/stack/UIScreen.h"

class FactionPlayerProfileController;
class InventoryController;
class MailMessageController_R34;
class MailRewardController_R34;
class UITabManager;

// The player's own profile, with the inventory and the mail as further tabs.
// Parameter: "tab", one of "profile", "inventory", "message" and "reward".
class PlayerProfileR34Controler : public UIScreen {
    COMPONENT(PlayerProfileR34Controler, UIScreen)
public:
    ENUM_IN_CLASS(Tab, profile = 0, inventory, message, reward) // in the order of the strip

    void Setup() override { FollowCounts(); }
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void CloseScreen() override;
    void OnFocus() override;
    void OnLostFocus() override;

    void OnClickProfile();
    void OnClickInventory();
    void OnClickMailMessage();
    void OnClickMailReward();
    const Ref<InventoryController>& GetInventoryControlelr() const { return inventoryController; }

    Ref<InventoryController> inventoryController;

private:
    void OpenTab(Tab chosen);
    void Choose(Tab chosen);
    void WithPVPData(void (PlayerProfileR34Controler::*show)());
    void ShowProfile();
    void ShowRewards();
    void FollowCounts();
    void UnfollowCounts();
    template <Tab>
    void ShowCount(int count);

    Ref<FactionPlayerProfileController> profileController;
    Ref<MailMessageController_R34> mailMessageController;
    Ref<MailRewardController_R34> mailRewardController;
    Ref<UITabManager> tabManager;
    std::string tab;             // as the last push asked for it; one without parameters opens it again
    std::optional<Tab> m_chosen; // none once the screen closes
};
