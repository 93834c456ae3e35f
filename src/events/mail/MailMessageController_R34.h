#pragma once
#include "engine/scene/Component.h"
#include "events/mail/MailRows.h"

class Button;
class Mailbox;
class ScrollerController;

// The tab of the player's profile with his messages. He reads them, claims what they bring and throws them away.
class MailMessageController_R34 : public Component {
    COMPONENT(MailMessageController_R34, Component)
public:
    void Setup(); // opens the tab
    void Disable();
    void OnFocusR34();
    void OnLostFocusR34() {}
    void Populate();

    void OnSelectAll();
    void OnClaimAll(); // of those that are chosen; so is the next
    void OnDelete();
    void OnSelectMailCallback(); // another one is chosen
    List<Ptr<MailData>> SelectedMailList() const;

    void OnEnabled() override;

    Ref<ScrollerController> scrollerController;
    Ref<SceneObject> ClaimBar, checkObj, emptyNotice;
    Ref<Button> SelectAllButton, DeleteButton, ClaimAllButton;
    bool isInMailbox = false; // there some can be deleted while others that are chosen still bring something

private:
    void ShowList();
    void OnGetMailMessageComplete(const Ptr<Mailbox>&) { ShowList(); }
    void OnNotifyNewMail(const Ptr<Mailbox>& box);
    void PopulateMailMessageTile(Ref<ScrollerTileCellView>, Ptr<ScrollerDataBase> row, Ref<SceneObject> object);
    void PopulateBottomButtons();
    void OnClaimed(bool isGranted);

    List<Ptr<MailMessageTileCell>> mailMessageCellList;
    bool isTabActive = false;
    bool m_isFetching = false;
};
