#include "app/home/MenuType.h"
#include "ui/stack/ScreenFacts.h"

// ---- Screens that are still to come. Whoever builds one moves its row into the screen's own source.

static const ScreenFacts s_screens[] = {
    {"frontEnd_faction_perks", {.barWhenLeft = TitleBarStays::Always, .barWhenItComes = TitleBarStays::Always}},
    {"frontEnd_credits", {.barWhenLeft = TitleBarStays::Always, .barWhenItComes = TitleBarStays::Always}},
    {"frontEnd_subs_schedule_reward_details", {.barWhenLeft = TitleBarStays::WhenScreenComes}},
};
