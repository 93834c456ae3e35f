#include "factions/expeditions/FactionPROfficeData.h"

#include "core/ZQXLocalization.h"
#include "engine/core/NotBuilt.h"
#include "superstars/model/WrestlerItem.h"
#include "ui/popups/SimplePopupController.h"

void FactionMissionResponseData::ChangeListSS(const List<std::string>& superstars)
{
    if (ListSS.empty() != superstars.empty()) TotalPaticipants += superstars.empty() ? -1 : 1;
    ListSS = superstars;
    OnChangeChangeData();
}

void FactionMissionResponseData::SetTutorialMissionJoined(const List<Ptr<WrestlerItem>>& superstars)
{
    NOT_BUILT(); // the next state of the mission
    for (const Ptr<WrestlerItem>& superstar : superstars) ListSS.Add(superstar->GetOriginalWrestlerID());
    ++TotalPaticipants;
    OnChangeChangeData();
}

FactionPROfficeData::FactionPROfficeData()
{
    for (int slot = 1; slot <= MAX_SLOT; ++slot) {
        ListFactionMissionData.Add(New<FactionMissionResponseData>());
        ListFactionMissionData.back()->slot = slot;
    }
}

void FactionPROfficeData::ShowMissionCompletePopup()
{
    SimplePopupController::Instance()->ShowMessageWithCallback(ZQXLocalization::Get("!!PROFFICE_MISSION_COMPLETE_POPUP_TITLE"),
        ZQXLocalization::Get("!!PROFFICE_MISSION_COMPLETE_POPUP_DESCRIPTION"), nullptr);
}
