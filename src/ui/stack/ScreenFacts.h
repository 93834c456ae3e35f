#pragma once
#include <string>
#include <string_view>
#include <vector>

enum class MenuType : int;

// What the title bar, the tabs, the screen stack and the start must know of a screen. Each screen says it in its own source:
//
//     static const ScreenFacts s_facts("frontEnd_daily_mission_main",
//         {.menus = {MenuType::Missions}, .barWhenLeft = TitleBarStays::WhenScreenComes});
//

enum class TitleBarStays { Never, Always, UnlessHomeComes, WhenScreenComes, WhenClosing, UnlessHeadingHome };
enum class ScreenData { None, Superstars, Perks, Campaign, Offers }; // what the server must have sent before a screen can open

struct MenuOnTop {
    MenuType menu;
    bool (*isAllowed)() = nullptr;
};

class ScreenFacts {
public:
    struct Facts {
        std::vector<MenuType> menus;                      // lead to this screen
        std::vector<MenuOnTop> menusOnTop;                // open above it, instead of going back to the home first
        TitleBarStays barWhenLeft = TitleBarStays::Never; // when the player leaves this screen
        TitleBarStays barWhenItComes = TitleBarStays::Never;
        // For titles that depend on what the screen shows, and for those who show more beside it. "": the bar stays as it is.
        std::string (*title)() = nullptr;
        bool keepsGemInfo = false; // the rules of a match stay in the bar while it is open
        ScreenData waitsFor = ScreenData::None;
        int preload = 0; // its turn at the start, from 1; 0: on first use
    };
    ScreenFacts(const char* shortName, Facts facts);

    static const Facts& Of(std::string_view shortName); // the defaults for a screen that says nothing
    static std::string FindByMenu(MenuType menu);       // the screen to which a menu leads; empty for menus without one
    static std::vector<std::string> InPreloadOrder();
    static const std::vector<std::pair<std::string, Facts>>& All();
};
