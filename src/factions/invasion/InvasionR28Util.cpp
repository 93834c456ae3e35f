#include "factions/invasion/InvasionR28Util.h"

#include "app/startup/GotoFrontEnd.h"
#include "core/FactionR23Util.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/system/Preferences.h"
#include "factions/invasion/FactionInvasionManager_R28.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/stack/BackButtonManager.h"

void InvasionR28Util::Show(const std::string& titleKey, const std::string& body, Callback<> done)
{
    using Popup = SimplePopupController;
    Popup::Instance()->ShowMessage(ZQXLocalization::Get(titleKey), body + "\n", std::move(done), ZQXLocalization::Get("!!BUTTON_OK"),
        Popup::PopupPriority::Normal, /*ignoreBackButton=*/!BackButtonManager::HasInstance());
}

void InvasionR28Util::ReturnToArena()
{
    SceneFlowManager::ClearReturnLocation(); // that of an earlier match
    GotoFrontEnd::Reset();
    GotoFrontEnd::To(SceneFlowManager::ReturnLocation::InvasionFactionArena);
}

void InvasionR28Util::ShowEndInvasionPopup()
{
    Show("!!INVASION_POPUP_INVASION_HAS_ENDED_TITLE", ZQXLocalization::Get("!!INVASION_POPUP_INVASION_HAS_ENDED"), &ReturnToArena);
}
void InvasionR28Util::ShowSlotIsBattling(const std::string& holder)
{
    Show("!!INVASION_POPUP_ENGAGED_TITTLE", ZQXLocalization::Fill("!!INVASION_POPUP_ENGAGED_CONTENT", holder));
}
void InvasionR28Util::ShowSlotIsDefeated()
{
    Show("!!INVASION_POPUP_DEFENSE_SLOT_DEFEATED_TITTLE", ZQXLocalization::Get("!!INVASION_POPUP_DEFENSE_SLOT_DEFEATED_CONTENT"));
}
void InvasionR28Util::ShowFirstTimeSetDefense()
{
    Show("!!INVASION_POPUP_SET_DEFENSE_TITLE", ZQXLocalization::Get("!!INVASION_POPUP_SET_DEFENSE"));
}
void InvasionR28Util::ShowWarningSetDefenseSlotOnConstruction()
{
    Show("!!INVASION_POPUP_WON_OVER_CITY_TITLE", ZQXLocalization::Get("!!INVASION_POPUP_WON_OVER_CITY_CONTENT"));
}

std::string InvasionR28Util::NameOfTeam(int index, bool isOfOwnFaction)
{
    return isOfOwnFaction ? ZQXLocalization::Fill("!!INVASION_TEAM_INFO_LOCKED_TAB", index + 1)
                          : ZQXLocalization::Get("!!INVASION_GUEST_TEAM");
}

int64_t InvasionR28Util::SecondsLeft(const DateTime& end)
{
    return std::max<int64_t>(0, int64_t((end - TFUtils::ServerTimeUtc()).TotalSeconds()));
}
std::string InvasionR28Util::TimeLeft(const DateTime& end) { return FactionR23Util::BuildSeasonDaysString(uint32_t(SecondsLeft(end))); }

// ---- The last city

static constexpr const char *kElement = "InvasionLastSelectedElementId", *kInvasion = "InvasionLastSelectedInvasionId";

static std::string ServersInvasion()
{
    const Ref<FactionInvasionManager_R28>& invasions = FactionInvasionManager_R28::Instance();
    return invasions ? invasions->invasionIDfromServer : "";
}

void InvasionR28Util::RememberSelectedElement(const std::string& elementId)
{
    Preferences::SetText(kElement, elementId);
    Preferences::SetText(kInvasion, ServersInvasion());
}

std::optional<std::string> InvasionR28Util::GetSelectedElementId()
{
    const bool isSame = Preferences::Has(kInvasion) && Preferences::GetText(kInvasion) == ServersInvasion();
    return isSame ? std::optional(Preferences::GetText(kElement)) : std::nullopt;
}

void InvasionR28Util::ClearRememberedElement()
{
    for (const char* key : {kElement, kInvasion}) Preferences::Delete(key);
}

// ---- Flags

bool InvasionR28Util::Flag::IsSet() const { return Preferences::GetInt(key) != 0; }
void InvasionR28Util::Flag::Set(bool value) const
{
    if (IsSet() == value) return;
    Preferences::SetInt(key, value);
    Preferences::Save();
}
