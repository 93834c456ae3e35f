#pragma once
#include "superstars/shards/ShardWelcomePromptController.h"

// Tells in pages what the events are that cost a ticket.
class TicketedEventTutorialPopupController : public ShardWelcomePromptController {
    COMPONENT(TicketedEventTutorialPopupController, ShardWelcomePromptController)
public:
    void SetTitle(int index) override;
    void OnClickOkButton();
};
