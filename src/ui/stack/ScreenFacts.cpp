#include "ui/stack/ScreenFacts.h"

#include "data/GameConstants.h"

#include <algorithm>
#include <stdexcept>

static std::vector<std::pair<std::string, ScreenFacts::Facts>>& Rows()
{
    static std::vector<std::pair<std::string, ScreenFacts::Facts>> rows;
    return rows;
}

ScreenFacts::ScreenFacts(const char* shortName, Facts facts)
{
    for (const auto& [name, other] : Rows()) {
        if (name == shortName) throw std::logic_error(name + " tells its facts twice");
        for (const MenuType menu : facts.menus)
            if (std::ranges::count(other.menus, menu)) throw std::logic_error("one menu leads to " + name + " and " + shortName);
    }
    Rows().emplace_back(shortName, std::move(facts));
}

const std::vector<std::pair<std::string, ScreenFacts::Facts>>& ScreenFacts::All() { return Rows(); }

const ScreenFacts::Facts& ScreenFacts::Of(std::string_view shortName)
{
    static const Facts none;
    for (const auto& [name, facts] : Rows())
        if (name == shortName) return facts;
    return none;
}

std::string ScreenFacts::FindByMenu(MenuType menu)
{
    for (const auto& [name, facts] : Rows())
        if (std::ranges::count(facts.menus, menu)) return name;
    return {};
}

std::vector<std::string> ScreenFacts::InPreloadOrder()
{
    std::vector<std::pair<int, std::string>> screens;
    for (const auto& [name, facts] : Rows())
        if (facts.preload) screens.emplace_back(facts.preload, name);
    std::ranges::sort(screens);
    std::vector<std::string> names;
    for (auto& [turn, name] : screens) names.push_back(std::move(name));
    return names;
}

std::string GameConstants::GetMenuTypeDynamicPrefabs(MenuType menu) { return ScreenFacts::FindByMenu(menu); }
