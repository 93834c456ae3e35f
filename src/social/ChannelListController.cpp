#include "social/ChannelListController.h"

#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/OptionalFields.h"
#include "social/ChannelList.h"
#include "social/ChatChannel.h"
#include "social/ChatChannelManager.h"

DESCRIBE(ChannelListController)
{
    FIELDS(chatScrollerController)
    OPTIONAL_FIELDS(Spinner_Root, empty, JumpToButton, JumpBackButton)
    BUTTONS(JumpUp, JumpBack)
}

void ChannelListController::OnCreated()
{
    m_list = New<ChannelList>(chatScrollerController, Bind(this, &ChannelListController::MakeRow));
    m_list->ring = Spinner_Root;
    m_list->empty = empty;
    m_list->upButton = JumpToButton;
    m_list->backButton = JumpBackButton;
}

Ptr<ChatChannel> ChannelListController::GetChannel() const
{
    const Ref<ChatChannelManager>& channels = ChatChannelManager::Instance();
    return channels ? channels->GetChannel(GetChannelType()) : nullptr;
}

void ChannelListController::OnEnabled()
{
    if (const Ref<PlayerInfoScript>& profile = PlayerInfoScript::Instance()) {
        PlayerInfoScript::Player().onBlockUser += Bind(this, &ChannelListController::OnUserChanged);
        PlayerInfoScript::Player().onUnblockUser += Bind(this, &ChannelListController::OnUserChanged);
    }
    ShowChannel(true);
}

void ChannelListController::OnDisabled()
{
    if (const Ref<PlayerInfoScript>& profile = PlayerInfoScript::Instance()) {
        PlayerInfoScript::Player().onBlockUser -= Bind(this, &ChannelListController::OnUserChanged);
        PlayerInfoScript::Player().onUnblockUser -= Bind(this, &ChannelListController::OnUserChanged);
    }
    ShowChannel(false);
}

void ChannelListController::OnAfterAnimation() { m_list->KeepBottom(); }

void ChannelListController::ShowChannel(bool isShown)
{
    m_opening.Stop();
    if (isShown) m_opening = StartRoutine(FollowSoon());
    else m_list->Follow(nullptr);
}

Routine ChannelListController::FollowSoon()
{
    co_await EndOfFrame(); // the list has its size then
    m_list->Follow(GetChannel());
}

void ChannelListController::OnUserChanged(const std::string&) { m_list->Reload(); }

void ChannelListController::JumpUp() { m_list->JumpUp(); }
void ChannelListController::JumpBack() { m_list->JumpBack(); }
