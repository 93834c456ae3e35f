#include "social/BlockedUserListController.h"

#include "app/home/ScreenQueries.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LRUIBlockedUserItem.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/OptionalFields.h"
#include "engine/scene/Instantiate.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/TemplateParts.h"

DESCRIBE(BlockedUserListController)
{
    FIELDS(ScrollView, TemplateBlockedUserEntry)
    OPTIONAL_FIELDS(empty)
    BUTTONS(OnClickBack)
}

static const ScreenFacts s_facts(
    "frontEnd_blocked_user_list", {.barWhenLeft = TitleBarStays::Always, .barWhenItComes = TitleBarStays::Always});

void BlockedUserListController::Setup()
{
    PlayerInfoScript::Player().onBlockUser += Bind(this, &BlockedUserListController::OnUserChanged);
    PlayerInfoScript::Player().onUnblockUser += Bind(this, &BlockedUserListController::OnUserChanged);
}

void BlockedUserListController::OnDestroyed()
{
    if (!PlayerInfoScript::Instance()) return;
    PlayerInfoScript::Player().onBlockUser -= Bind(this, &BlockedUserListController::OnUserChanged);
    PlayerInfoScript::Player().onUnblockUser -= Bind(this, &BlockedUserListController::OnUserChanged);
}

Routine BlockedUserListController::PushRoutine(Ptr<ScreenInfo> info)
{
    Populate();
    co_await UIScreen::PushRoutine(info);
}

void BlockedUserListController::Populate()
{
    Empty(ScrollView);
    const auto& blocked = PlayerInfoScript::Player().GetBlockedUsersEnumerator();
    for (const auto& [id, name] : blocked)
        Instantiate(TemplateBlockedUserEntry, ScrollView)->GetComponent<LRUIBlockedUserItem>()->Populate(id, name);
    Switch(empty, blocked.empty());
}
