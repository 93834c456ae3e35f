#include "events/mail/MailMessageTileScript.h"

#include "events/mail/MailMessageController_R34.h"
#include "events/mail/MailRevealController.h"
#include "events/mail/MailRows.h"
#include "ui/TemplateParts.h"

DESCRIBE(MailMessageTileScript)
{
    TEMPLATE("Prefabs/Mail/Message");
    BUTTONS(OnClicked, OnCheckMarkClicked)
}

void MailMessageTileScript::Populate(const Ptr<MailMessageTileCell>& row, const Ref<MailMessageController_R34>& controller)
{
    cell = row;
    mailMainController = controller;
    Populate(row->MailData);
    SetCheckMark(row->Selected);
}

void MailMessageTileScript::OnClicked()
{
    if (!cell) return;
    MailRevealController::Open(cell->MailData, mailMainController);
    Switch(UnreadStackObject, false);
}

void MailMessageTileScript::OnCheckMarkClicked()
{
    if (!cell) return;
    cell->Selected = !cell->Selected;
    SetCheckMark(cell->Selected);
    if (mailMainController) mailMainController->OnSelectMailCallback();
}
