#include "events/mail/MailRewardEarnedController.h"

#include "app/home/BottomMenuController.h"
#include "app/home/MenuType.h"
#include "app/profile/LKCashContract.h"
#include "core/ToLimited.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Json.h"
#include "engine/core/Map.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/LayoutElement.h"
#include "events/mail/MailManager.h"
#include "events/mail/MailRewardRewardItemTileScript.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/TemplateParts.h"
#include "ui/text/ZQXText.h"

DESCRIBE(MailRewardEarnedController)
{
    TEMPLATE("Prefabs/frontEnd_mailRewardEarned");
    FIELDS(title, SubTitle, unclaimedTxt, RewardGrid, PrefabRewardItem, view)
    BUTTONS(OnClickOK)
}

static const ScreenFacts s_facts("frontEnd_mailRewardEarned", {.menus = {MenuType::MailboxRewardEarned}});

// As texts for tiles: each item once, with the sum of all mails, then the belts and runes one by one.
List<std::string> MailRewardEarnedController::Earned()
{
    Map<std::string, int64_t> items;
    List<std::string> equipment, texts;
    for (const Value& result : MailManager::Instance()->allRewardsDict) {
        if (const Value* pairs = result.Find("rewards"); pairs && pairs->IsList())
            for (int i = 0; i + 1 < pairs->Count(); i += 2) items.Make((*pairs)[i].To<std::string>()) += ToLimited((*pairs)[i + 1]);
        const Value* won = result.Find("belt_rune_data");
        if (!won || !won->IsMap()) continue;
        for (const char* kind : {"belts", "runes", "skill_rune"})
            if (const Value* records = won->Find(kind); records && records->IsList())
                for (const Value& record : records->List()) equipment.Add(Json::Write(record));
    }
    for (const auto& [item, amount] : items) texts.Add(item + ":" + std::to_string(amount));
    texts.AddAll(equipment);
    return texts;
}

Routine MailRewardEarnedController::PushRoutine(Ptr<ScreenInfo> info)
{
    constexpr int kColumns = 4, kRowsInView = 4;
    constexpr float kRow = 164;
    Empty(RewardGrid);
    const List<std::string> earned = Earned();
    for (const std::string& reward : earned)
        Instantiate(PrefabRewardItem, RewardGrid)->GetComponent<MailRewardRewardItemTileScript>()->Populate(reward, false);
    view->SetMinHeight(kRow * float(std::min((earned.Count() + kColumns - 1) / kColumns, kRowsInView)));
    const int left = MailManager::Instance()->unclaimedCount;
    Write(title, ZQXLocalization::Get(earned.empty() ? "!!R54_MAIL_REWARDS_UNCLAIMED_TITLE" : "!!MAIL_REWARDSCLAIMED"));
    Switch(SubTitle, !earned.empty());
    Write(SubTitle, ZQXLocalization::Fill("!!MAIL_REWARDSCLAIMED_AMOUNT", Format("<color=@mint>{0}</color>", earned.Count())));
    Switch(unclaimedTxt, left > 0);
    Write(unclaimedTxt, ZQXLocalization::Fill("!!R54_MAIL_REWARDS_UNCLAIMED_AMOUNT", left));
    co_await UIScreen::PushRoutine(info);
}

// A contract that came with the mail begins on the home.
void MailRewardEarnedController::CloseScreen()
{
    if (LKCashContract::IsReadyToStartCashContract()) BottomMenuController::Instance()->OnClickButton(MenuType::Main);
    else UIScreen::CloseScreen();
}
