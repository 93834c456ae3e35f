#include "items/belts/DebugAddFakeBeltController_R39.h"

#include "core/TFUtils.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "items/belts/BeltBonusData.h"
#include "items/belts/BeltItem_R39.h"
#include "items/belts/BeltRarityData.h"
#include "items/belts/BeltRuneManager_R39.h"
#include "superstars/rows/EraAndStableData.h"
#include "ui/lists/DropDownMenu.h"
#include "ui/TemplateParts.h"

DESCRIBE(DebugAddFakeBeltController_R39)
{
    TEMPLATE("Prefabs/frontEnd_debug_add_belt");
    FIELDS(labels, buttons, menu)
    BUTTONS(OnOpenChoices, OnCreateBeltClicked)
}

Routine DebugAddFakeBeltController_R39::PushRoutine(Ptr<ScreenInfo> info)
{
    m_choices = {};
    m_choices.resize(5);
    for (const BeltRarity rarity : All<BeltRarity>())
        if (rarity != BeltRarity::Count) m_choices[0].options.Add(std::string(NameOf(rarity)));
    for (const Ptr<BeltBonusData>& bonus : BeltBonusDataManager_R39::Instance().GetDatabase()) m_choices[1].options.Add(bonus->ID);
    for (const Ptr<EraAndStableData>& group : EraAndStableDataManager::Instance().GetDatabase()) {
        if (group->LinkCategory().find("Era") != std::string::npos) m_choices[2].options.Add(std::string(group->ID));
        else
            for (const size_t place : {3, 4}) m_choices[place].options.Add(std::string(group->ID));
    }
    for (size_t place = 0; place < labels.size(); ++place) Write(labels[place], Chosen(place));
    co_await UIScreen::PushRoutine(info);
}

std::string DebugAddFakeBeltController_R39::Chosen(size_t place) const
{
    const Choice& choice = m_choices[place];
    return choice.options.empty() ? "" : choice.options[size_t(choice.chosen)];
}

void DebugAddFakeBeltController_R39::OnOpenChoices(int place)
{
    if (place < 0 || place >= m_choices.Count()) return;
    List<DropDownMenu::Choice> choices;
    for (const std::string& option : m_choices[size_t(place)].options) choices.Add({choices.Count(), option});
    menu->button = buttons[size_t(place)];
    menu->Fill(
        choices, m_choices[size_t(place)].chosen, Bind(this, [place = size_t(place)](DebugAddFakeBeltController_R39& self, int chosen) {
            self.m_choices[place].chosen = chosen;
            Write(self.labels[place], self.Chosen(place));
        }));
    menu->Toggle();
}

void DebugAddFakeBeltController_R39::OnCreateBeltClicked()
{
    ValueList groups;
    for (const size_t place : {2, 3, 4})
        if (const std::string group = Chosen(place); !group.empty()) groups.push_back(group);
    const Value record = ValueMap{{"ID", "Belt_fake_Will_Not_Work" + std::to_string(TFUtils::EpochTime())}, {"GeneratorID", "belt9"},
        {"Rarity", Chosen(0)}, {"Bonus", Chosen(1)}, {"Group", groups}, {"SuperstarID", ""}, {"RuneSets", ValueMap()}, {"TalentBoost", 0},
        {"CreatedTime", int64_t(1569039782796)}, {"Status", 1},
        {"Slots", ValueMap{{"1", ValueList{"", ""}}, {"2", ValueList{"Locked", ""}}, {"3", ValueList{"Locked", ""}}}}};
    BeltRuneManager_R39::GetBeltRuneManager()->AddBeltItem(New<BeltItem_R39>(record), /*isNew=*/true, /*dispatchRosterBadge=*/false);
    Back();
}
