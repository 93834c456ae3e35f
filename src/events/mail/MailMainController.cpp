#include "events/mail/MailMainController.h"

#include "app/home/LimitedTimeEventItem.h"
#include "app/home/LiveEventAdvertisementTileScript.h"
#include "app/home/MenuType.h"
#include "app/profile/StackCountManager.h"
#include "core/Follow.h"
#include "core/OptionalFields.h"
#include "events/hubs/EventCarouselData.h"
#include "events/mail/MailData.h"
#include "events/mail/MailMessageController_R34.h"
#include "events/mail/MailRewardController_R34.h"
#include "events/mail/MailTexts.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/stack/UITabManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/ZQXText.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(MailMainController)
{
    FIELDS(tabManager, eventsPage, noEvents, eventsScroller, messages, rewards, ClaimBar)
    OPTIONAL_FIELDS(AnimateMailItemsOut, AnimateMailItemsIn)
    BUTTONS(OnClickButton, OnSelectAll, OnClaimAll, OnDelete)
    OPERATIONS(MenuShowFunc, MenuHideFunc)
}
DESCRIBE(MailMainStackController)
{
    TEMPLATE("Prefabs/frontEnd_mail_main");
    FIELDS(panel)
}
DESCRIBE(MailEventTileScript)
{
    TEMPLATE("Prefabs/frontEnd_mail_event_tile");
    FIELDS(TitleText, DescText, TimeLimitText, mInfoBlade)
    BUTTONS(OnClick)
}
DESCRIBE(MailMessageViewController)
{
    FIELDS(TitleText, DescText)
    OPERATIONS(MenuShowFunc)
}

static const ScreenFacts s_facts("frontEnd_mail_main", {.menus = {MenuType::Mailbox}});

// ---- The screen

Routine MailMainStackController::PushRoutine(Ptr<ScreenInfo> info)
{
    panel->MenuShowFunc();
    co_await UIScreen::PushRoutine(info);
}

Routine MailMainStackController::PopRoutine()
{
    panel->MenuHideFunc();
    co_await UIScreen::PopRoutine();
}

void MailMainStackController::OnFocus()
{
    UIScreen::OnFocus();
    panel->OnFocus();
}

// ---- Its tabs

void MailMainController::MenuShowFunc()
{
    tabManager->SetDefaultOnTab(int(Type));
    Populate();
}

void MailMainController::MenuHideFunc()
{
    messages->Disable();
    rewards->Disable();
}

void MailMainController::OnFocus()
{
    messages->OnFocusR34();
    rewards->OnFocusR34();
}

void MailMainController::OnClickButton(const std::string& tab)
{
    const std::optional<NoticeType> chosen = Parse<NoticeType>(tab);
    if (!chosen || *chosen == Type) return;
    Type = *chosen;
    mScrollerHidden = true;
    PlayTween(AnimateMailItemsOut, Bind(this, &MailMainController::Populate));
}

void MailMainController::Populate()
{
    if (std::exchange(mScrollerHidden, false)) PlayTween(AnimateMailItemsIn);
    tabManager->switchTabButtons(int(Type), /*suppressEvent=*/true);
    eventsPage->SetActive(Type == NoticeType::Events);
    if (Type != NoticeType::Messages) messages->Disable();
    if (Type != NoticeType::Rewards) rewards->Disable();
    Switch(ClaimBar, Type != NoticeType::Events);
    if (Type == NoticeType::Events) return PopulateEvents();
    const auto open = [](auto& page) {
        page->GetObject().SetActive(true);
        page->Setup();
    };
    if (Type == NoticeType::Messages) open(messages);
    else open(rewards);
}

void MailMainController::OnSelectAll()
{
    if (Type == NoticeType::Messages) messages->OnSelectAll();
    if (Type == NoticeType::Rewards) rewards->OnSelectAll();
}

void MailMainController::OnClaimAll()
{
    if (Type == NoticeType::Messages) messages->OnClaimAll();
    if (Type == NoticeType::Rewards) rewards->OnClaimAll();
}

void MailMainController::OnDelete()
{
    if (Type == NoticeType::Messages) messages->OnDelete();
    if (Type == NoticeType::Rewards) rewards->OnDelete();
}

void MailMainController::OnEnabled()
{
    StackCountManager& counts = *StackCountManager::Instance();
    counts.SubscribeToChanged(StackCountType::Stack_MailMessages, Bind(this, &MailMainController::OnUnreadMailMessagesChanged));
    counts.SubscribeToChanged(StackCountType::Stack_MailRewards, Bind(this, &MailMainController::OnUnreadMailRewardsChanged));
}

void MailMainController::OnDisabled()
{
    if (!StackCountManager::Instance()) return;
    StackCountManager& counts = *StackCountManager::Instance();
    counts.UnsubscribeFromChanged(StackCountType::Stack_MailMessages, Bind(this, &MailMainController::OnUnreadMailMessagesChanged));
    counts.UnsubscribeFromChanged(StackCountType::Stack_MailRewards, Bind(this, &MailMainController::OnUnreadMailRewardsChanged));
}

void MailMainController::OnUnreadMailMessagesChanged(int count)
{
    tabManager->SetStackCount(int(NoticeType::Messages), std::max(count, 0), /*showNumber=*/false);
}
void MailMainController::OnUnreadMailRewardsChanged(int count)
{
    tabManager->SetStackCount(int(NoticeType::Rewards), std::max(count, 0), /*showNumber=*/false);
}

// ---- What runs now

std::string MailEventTileCell::GetPrefabName() const
{
    const std::string& own = MailEvent->EventCarousel->MiniPrefab;
    return own.empty() ? "frontEnd_mail_event_tile" : own;
}

void MailMainController::PopulateEvents()
{
    auto events = LiveEventAdvertisementTileScript::GetLimitedTimeEventList();
    List<Ptr<MailEventTileCell>> cells;
    for (const Ptr<LimitedTimeEventItem>& event : LiveEventAdvertisementTileScript::SortLimitedTimeEvent(events)) {
        if (!event->EventCarousel || !event->EventCarousel->IsActive()) continue;
        const auto cell = New<MailEventTileCell>();
        cell->MailEvent = event;
        cell->DataPopulateCallback = [](Ref<ScrollerTileCellView>, Ptr<ScrollerDataBase> row, Ref<SceneObject> object) {
            object->GetComponent<MailEventTileScript>()->Populate(As<MailEventTileCell>(row)->MailEvent);
        };
        cells.Add(cell);
    }
    eventsScroller->SetData(cells);
    eventsScroller->Reset();
    Switch(noEvents, cells.empty());
}

void MailEventTileScript::Populate(const Ptr<LimitedTimeEventItem>& event)
{
    EventItem = event;
    Write(TitleText, event->GetName());
    Write(DescText, event->GetDescription());
    UpdateCountDown();
}

void MailEventTileScript::OnEnabled() { EverySecond(this, &MailEventTileScript::UpdateCountDown); }

void MailEventTileScript::UpdateCountDown()
{
    const std::string left = EventItem ? EventItem->GetCountDownTime() : "";
    Write(TimeLimitText, left);
    Switch(mInfoBlade, !left.empty());
}

void MailEventTileScript::OnClick()
{
    if (EventItem) EventItem->JumpToEvent();
}

// ---- A letter's words

void MailMessageViewController::MenuShowFunc()
{
    const Ptr<MailData>& mail = MailManager::Instance()->CurrentMailContext;
    if (!mail) return;
    const MailTexts::Words words = MailTexts::OfLetter(*mail);
    Write(TitleText, words.title);
    Write(DescText, words.body);
}
