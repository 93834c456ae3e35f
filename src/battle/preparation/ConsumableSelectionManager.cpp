#include "battle/preparation/ConsumableSelectionManager.h"

#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/rules/ConsumableData.h"
#include "engine/core/Text.h"
#include "engine/system/Preferences.h"

static constexpr const char* kConfirmed = "ConfirmedConsumables";

static List<std::string>& Selected() { return PlayerInfoScript::Player().SelectedConsumableIDs; }

void ConsumableSelectionManager::CleanSelectedConsumables() { Selected().clear(); }

void ConsumableSelectionManager::FillSelectionsToMax()
{
    while (Selected().Count() < kPlaces) Selected().Add("");
}

static bool IsOwned(const std::string& id)
{
    const Ptr<ConsumableData> row = id.empty() ? nullptr : ConsumableDataManager::Instance().GetData(id, /*allowNull=*/true);
    return row && PlayerInfoScript::Resources().GetCurrencyAmount(row->CurrencyID) > 0;
}

void ConsumableSelectionManager::AutoEquipConsumables()
{
    FillSelectionsToMax();
    const List<std::string> confirmed = Split(Preferences::GetText(kConfirmed), ',');
    for (size_t place = 0; place < std::min(confirmed.size(), size_t(kPlaces)); ++place)
        if (Selected()[place].empty() && IsOwned(confirmed[place]) && !Selected().Contains(confirmed[place]))
            Selected()[place] = confirmed[place];
}

void ConsumableSelectionManager::Confirm()
{
    std::string text;
    for (const std::string& id : Selected()) text += id + ",";
    Preferences::SetText(kConfirmed, text);
}
