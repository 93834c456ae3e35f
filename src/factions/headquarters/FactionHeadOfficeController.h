#pragma once
#include "factions/headquarters/LockboxPanel.h"

// The lockbox in the head office of the player's faction. A tap opens its gift bag once it can be collected.
class FactionHeadOfficeController : public Component {
    COMPONENT(FactionHeadOfficeController, Component)
public:
    void Populate();
    void OnCollectionProgressClicked();
    void OnOpenGiftBagClicked();
    void OnOpenLockboxDetailClicked();

    void OnEnabled() override;

    // For the head office and the faction's page alike. `points` and `ownPoints`: of the faction that is shown.
    static void OpenGiftBag(const LockboxPanel::Lockbox& lockbox, int points, int ownPoints, bool isOwn);
    static LockboxPanel::Lockbox OwnLockbox();

private:
    void ShowState();
    void CheckUpdatePoint();

    Ref<LockboxPanel> panel;
};
