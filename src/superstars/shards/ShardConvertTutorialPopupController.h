#pragma once
#include "superstars/Forward.h"
#include "superstars/shards/ShardWelcomePromptController.h"

// Explains how shards are turned into others before the player does it for the first time.
class ShardConvertTutorialPopupController : public ShardWelcomePromptController {
    COMPONENT(ShardConvertTutorialPopupController, ShardWelcomePromptController)
public:
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void SetTitle(int index) override;
    void OnClickOkButton();

private:
    Ptr<WrestlerItem> wrestlerNeedToConvertShard;
};
