#include "app/home/BottomMenuController.h"
#include "app/home/MenuType.h"
#include "app/home/ScreenQueries.h"
#include "app/home/TopMenuTitleBarController.h"
#include "core/ZQXLocalization.h"
#include "pvp/FightClubController.h"
#include "ui/stack/ScreenFacts.h"

// ---- Titles that depend on what the screen shows

static std::string GetFeudCardTitle()
{
    return FindScreen<FightClubController>() ? FindScreen<FightClubController>()->cardTitleString : "";
}

// ---- Screens that are still to come. Whoever builds one moves its row into the screen's own source.

static const ScreenFacts s_screens[] = {
    {"frontEnd_daily_mission_main", {.menus = {MenuType::Missions}, .barWhenLeft = TitleBarStays::WhenScreenComes}},
    {"frontEnd_rbe_rewards", {.menus = {MenuType::RBEEvent_Rewards}}},
    {"frontEnd_vip_premium_fight_card_hub_r25", {.menusOnTop = {{MenuType::RBEEvent}}}},
    {"frontEnd_fight_card_hub", {.menusOnTop = {{MenuType::RBEEvent}}}},
    {"frontEnd_factionfeud_fightcard", {.menusOnTop = {{MenuType::RBEEvent}}, .title = &GetFeudCardTitle}},
    {"frontEnd_faction_perks", {.barWhenLeft = TitleBarStays::Always, .barWhenItComes = TitleBarStays::Always}},
    {"frontEnd_credits", {.barWhenLeft = TitleBarStays::Always, .barWhenItComes = TitleBarStays::Always}},
    {"frontEnd_daily_reward", {.barWhenLeft = TitleBarStays::Always, .barWhenItComes = TitleBarStays::Always}},
    {"frontEnd_fight_card_modals", {.barWhenLeft = TitleBarStays::UnlessHeadingHome, .barWhenItComes = TitleBarStays::UnlessHeadingHome}},
    {"frontEnd_fight_card_rules", {.barWhenLeft = TitleBarStays::Always, .barWhenItComes = TitleBarStays::Always}},
    {"frontEnd_fight_card_rewards", {.barWhenLeft = TitleBarStays::Always, .barWhenItComes = TitleBarStays::Always}},
    {"frontEnd_fight_card_lose_match", {.barWhenLeft = TitleBarStays::Always, .barWhenItComes = TitleBarStays::Always}},
    {"frontEnd_fight_card_results", {.barWhenLeft = TitleBarStays::UnlessHomeComes, .barWhenItComes = TitleBarStays::Always}},
    {"frontEnd_rc_envelope_r55", {.barWhenLeft = TitleBarStays::WhenScreenComes}},
    {"frontEnd_subs_schedule_reward_details", {.barWhenLeft = TitleBarStays::WhenScreenComes}},
};
