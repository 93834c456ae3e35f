#pragma once
#include "events/mail/MailBaseTileScript.h"

class MailMessageController_R34;
class MailMessageTileCell;

// A message in the list.
class MailMessageTileScript : public MailBaseTileScript {
    COMPONENT(MailMessageTileScript, MailBaseTileScript)
public:
    using MailBaseTileScript::Populate;
    void Populate(const Ptr<MailMessageTileCell>& row, const Ref<MailMessageController_R34>& controller);
    void OnClicked() override; // opens the letter
    void OnCheckMarkClicked();

private:
    Ptr<MailMessageTileCell> cell;
    Ref<MailMessageController_R34> mailMainController;
};
