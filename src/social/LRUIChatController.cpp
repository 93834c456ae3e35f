#include "social/LRUIChatController.h"

#include "app/home/ScreenQueries.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/StackCountManager.h"
#include "core/ZQXLocalization.h"
#include "engine/system/Clock.h"
#include "engine/ui/InputField.h"
#include "factions/members/AllianceManager.h"
#include "net/SpindleNetworkManager.h"
#include "social/ChannelList.h"
#include "social/ChatChannel.h"
#include "social/ChatChannelManager.h"
#include "social/ChatStackController.h"
#include "social/ChatWriter.h"
#include "social/FactionChatChannel.h"
#include "social/LRUIChatEntryItem.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/stack/UITabManager.h"

DESCRIBE(LRUIChatController)
{
    FIELDS(ChatInput, GlobalScrollObject, AllianceScrollObject, tabs)
    BUTTONS(SubmitGlobalChatEntry, OnClickTab)
}

// A line as a row of the list.
class ChatEntryData : public MultiViewScrollerData {
public:
    explicit ChatEntryData(Ptr<ChatEntryInfo> entry)
    {
        DataPopulateCallback = [entry](const Ref<ScrollerTileCellView>&, const Ptr<ScrollerDataBase>&, const Ref<SceneObject>& object) {
            const Ref<LRUIChatEntryItem> item = object->GetComponent<LRUIChatEntryItem>();
            if (item) entry->isUser ? item->SetPlayerEntry(entry) : item->SetOtherEntry(entry);
        };
    }
    std::string GetPrefabName() const override { return "ChatEntry"; }
};

bool LRUIChatController::IsChatOpen() { return bool(FindOnStack<ChatStackController>()); }

ChatChannelType LRUIChatController::GetChannelType() const { return ChatChannelType::GLOBAL; }

// Lines of the blocked are passed over as they come; what was there before stays as a gap.
Ptr<ScrollerDataBase> LRUIChatController::MakeRow(const Ptr<ChatEntryInfo>& entry)
{
    if (!m_list->isReloading() && PlayerInfoScript::Player().IsUserBlocked(entry->UDID)) return nullptr;
    return New<ChatEntryData>(entry);
}

void LRUIChatController::OnCreated()
{
    ChannelListController::OnCreated();
    m_writer = ChatWriter::For(ChatInput, {.quota = ChatWriter::Quota::Common, .hasPause = true, .forgetsRefused = true},
        Bind(this, &LRUIChatController::SendChat));
}

void LRUIChatController::ResetCounters() const
{
    if (!PlayerInfoScript::Instance()) return;
    if (mCurTab == ChatTab::Global) PlayerInfoScript::Player().ResetChatStackCounter();
    else PlayerInfoScript::Player().ResetAllianceChatStackCounter();
}

void LRUIChatController::OnEnabled()
{
    ChannelListController::OnEnabled();
    ResetCounters();
}
void LRUIChatController::OnDisabled()
{
    ChannelListController::OnDisabled();
    ResetCounters();
}

// ---- The faction's

void LRUIChatController::SwitchTab(ChatTab tab)
{
    const bool isMember = AllianceManager::IsInFaction(), isGlobal = tab == ChatTab::Global || !isMember;
    tabs->GetObject().SetActive(isMember);
    tabs->switchTabButtons(int(isGlobal ? ChatTab::Global : ChatTab::Alliance), /*suppressEvent=*/true);
    ResetCounters();
    mCurTab = isGlobal ? ChatTab::Global : ChatTab::Alliance;
    ResetCounters();
    GlobalScrollObject->SetActive(isGlobal);
    AllianceScrollObject->SetActive(!isGlobal);
    ShowChannel(isGlobal);
}

// ---- Writing

void LRUIChatController::SubmitGlobalChatEntry() { m_writer->Submit(); }

void LRUIChatController::SendChat(const std::string& text)
{
    const Ptr<ChatChannel> channel = mCurTab == ChatTab::Global ? GetChannel() : FactionChatChannel::Find();
    if (channel) m_writer->Say(*channel, *ChatWriter::MakeEntry(text), ChatWriter::GetRoom(*channel));
}

// ---- The network

void LRUIChatController::OnFrame()
{
    const Ref<StackCountManager>& counts = StackCountManager::Instance();
    if (counts && counts->Get(mCurTab == ChatTab::Global ? StackCountType::stack_GlobalChat : StackCountType::Stack_AllianceChat) > 0)
        ResetCounters(); // he reads it as it comes
    if (SpindleNetworkManager::IsOnline()) return;
    mConnectionWaitTime += Clock::UnscaledDelta();
    if (mConnectionWaitTime > SESSION_TIMEOUT_TIME && !mShowingErrorMessage) OnConnectionError();
}

void LRUIChatController::OnConnectionError()
{
    const Ref<SimplePopupController> popup = SimplePopupController::Instance();
    if (!popup || popup->IsShowing()) return;
    mShowingErrorMessage = true;
    popup->ShowMessage(ZQXLocalization::Get("!!WARNING_CONNECTIONERROR"), ZQXLocalization::Get("!!WARNING_CONNECTIONERROR_DESC"),
        Bind(this, &LRUIChatController::RetryConnectionCallback), ZQXLocalization::Get("!!BUTTON_RETRY"));
}

void LRUIChatController::RetryConnectionCallback()
{
    mShowingErrorMessage = false;
    mConnectionWaitTime = 0;
}
