#pragma once
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"
#include "events/mail/MailRows.h"

class Button;
class Mailbox;
class ZQXText;

// The tab of the player's profile with the mail that brings rewards. The player claims one, those that he chooses, or all. In the
// mailbox, where he can also delete them, they stay until then.
class MailRewardController_R34 : public Component {
    COMPONENT(MailRewardController_R34, Component)
public:
    void Setup(); // opens the tab
    void Disable();
    void OnFocusR34();
    void OnLostFocusR34() {}
    void Populate();
    void ForceUpdateMailRewardList() { isForceUpdate = true; } // when the profile is on top again

    void OnSelectAll();
    void OnDelete(); // of those that are chosen
    void OnClaimAll();
    void Claim(const List<Ptr<MailData>>& mails);
    void OnSelectMailCallback();                                      // another one is chosen
    void OnSectionSelected(MailRewardHeaderRowData::HeaderType type); // others of that section are
    List<Ptr<MailData>> SelectedMailList() const;

    void OnEnabled() override;

    Ref<MultiViewScrollerController> scrollerController;
    Ref<Button> ClaimAllButton;
    Ref<ZQXText> claimAllBtnText;
    Ref<SceneObject> emptyNotice;
    bool isInMailbox = false; // there mails stay until they are deleted. The next are of the mailbox alone.
    Ref<Button> DeleteButton;
    Ref<SceneObject> ClaimBar, checkObj;

private:
    List<std::string> Categories() const; // the boxes that it shows
    void ShowList();
    void OnFetched(bool success, const Value&);
    void OnGetMailRewardComplete(const Ptr<Mailbox>&);
    void OnNotifyNewMail(const Ptr<Mailbox>& box);
    Routine PopulateSoon();
    void OnClaimed(bool isGranted);
    void PopulateMailRewardTile(Ref<ScrollerTileCellView>, Ptr<ScrollerDataBase> row, Ref<SceneObject> object);
    template <MailRewardHeaderRowData::HeaderType>
    void ShowRoom();

    List<Ptr<MailRewardTileCell>> mRewardCellList;
    bool isTabActive = false, isForceUpdate = false;
    bool m_isFetching = false;
    RoutineHandle m_rebuilding;
};
