#include "factions/headquarters/FactionCurrencyDetailsUI.h"

#include "app/home/ScreenQueries.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/EngineUtils.h"
#include "core/FactionR23Util.h"
#include "core/Follow.h"
#include "core/ZQXLocalization.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "factions/headquarters/LockboxJobManagerR23.h"
#include "factions/home/FactionHomeController_r47.h"
#include "items/CurrencyData.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

using Place = FactionCurrencyRedirectType;

DESCRIBE(FactionCurrencyDetailsEntryUI)
{
    FIELDS(locationNameText, locationDescriptionText, goButton)
    BUTTONS(OnclickGo)
}
DESCRIBE(FactionCurrencyDetailsUI)
{
    TEMPLATE("Prefabs/frontEnd_faction_currency_details");
    FIELDS(factionCoinValueText, txtTitle, txtDesc, currencyIcon, contentParent, entryTemplate)
}
DESCRIBE(FactionCurrencyConversionController_r47)
{
    TEMPLATE("Prefabs/frontEnd_faction_currency_conversion_r47");
    FIELDS(title, contentText, quantityText, buttonOkLabel)
}

static Ptr<LockboxJobManagerR23::CurrentLockBoxData> ActiveLockbox()
{
    const auto lockbox = LockboxJobManagerR23::GetCurrentLockBoxData(0, 0, /*isOtherFaction=*/true);
    return lockbox && lockbox->lockboxState == LockBoxState::ACTIVE ? lockbox : nullptr;
}

// ---- The list

Routine FactionCurrencyDetailsUI::PushRoutine(Ptr<ScreenInfo> info)
{
    const std::string given = info ? info->TryGet<std::string>("currencyId") : "";
    const std::string id = given.empty() ? "R47_FactionCurrency" : given;
    if (const Ptr<CurrencyData> currency = CurrencyDataManager::Instance().GetData(id)) {
        Write(txtTitle, currency->CurrencyName());
        Write(txtDesc, ZQXLocalization::Get(currency->Description));
        currency->LoadTextureToImage(currencyIcon);
    }
    Write(factionCoinValueText, EngineUtils::FormatTruncateLargeNum(PlayerInfoScript::Resources().GetAdvancedCurrencyR47(id)));

    Empty(contentParent);
    List<Place> places = {Place::PROfficeMission, Place::SoloQuestMission, Place::GroupQuestMission};
    if (ActiveLockbox()) places.Add(Place::HeadOfficeLockbox);
    for (const Place place : places)
        Instantiate(entryTemplate, contentParent)->GetComponent<FactionCurrencyDetailsEntryUI>()->Populate(place);
    co_await UIScreen::PushRoutine(info);
}

void FactionCurrencyDetailsEntryUI::Populate(Place type)
{
    static constexpr struct {
        Place type;
        const char *name, *description;
    } kTexts[] = {
        {Place::PROfficeMission, "!!PROFFICE_TITLE", "!!FACTION_CURRENCY_DETAILS_ENTRY_PROFFICE_CONTENT"},
        {Place::HeadOfficeLockbox, "!!FACTION_HEADOFFICE_TITLE", ""},
        {Place::SoloQuestMission, "!!R47_FACTION_CURRENCY_DETAILS_ENTRY_SOLO_QUEST_TITLE",
            "!!R47_FACTION_CURRENCY_DETAILS_ENTRY_SOLO_QUEST_MISSION_CONTENT"},
        {Place::GroupQuestMission, "!!R47_FACTION_CURRENCY_DETAILS_ENTRY_GROUP_QUEST_TITLE",
            "!!R47_FACTION_CURRENCY_DETAILS_ENTRY_GROUP_QUEST_MISSION_CONTENT"},
    };
    _cachedRedirectType = type;
    for (const auto& texts : kTexts) {
        if (texts.type != type) continue;
        Write(locationNameText, ZQXLocalization::Get(texts.name));
        Write(locationDescriptionText, ZQXLocalization::Get(texts.description));
    }
    Switch(goButton, type != Place::HeadOfficeLockbox);
    if (type == Place::HeadOfficeLockbox) EverySecond(this, &FactionCurrencyDetailsEntryUI::ShowTimeOfLockbox);
}

void FactionCurrencyDetailsEntryUI::ShowTimeOfLockbox()
{
    const auto lockbox = ActiveLockbox();
    if (!lockbox) return DestroySoon(GetObject());
    const std::string time =
        FactionR23Util::BuildSeasonDaysString(FactionR23Util::GetTimeLeft(lockbox->currentLockboxSchedule.CollectionTime));
    Write(locationDescriptionText, ZQXLocalization::Fill("!!FACTION_CURRENCY_DETAILS_ENTRY_HEADOFFICE_CONTENT", time));
}

void FactionCurrencyDetailsEntryUI::OnclickGo()
{
    UIManager::Instance()->QueuePopToScreen<FactionHomeController_r47>();
    const Ref<FactionHomeController_r47> home = FindOnStack<FactionHomeController_r47>();
    if (!home) return;
    if (_cachedRedirectType == Place::GroupQuestMission) home->FocusOnGroupQuest();
    if (_cachedRedirectType == Place::SoloQuestMission) home->FocusOnSoloQuest();
    if (_cachedRedirectType == Place::PROfficeMission) home->FocusOnExpedition();
}

// ---- Old coins

Routine FactionCurrencyConversionController_r47::PushRoutine(Ptr<ScreenInfo> info)
{
    const auto text = [&](const char* key, const char* usual) {
        return ZQXLocalization::Get(info && info->KeyExists(key) ? info->Get<std::string>(key) : usual);
    };
    Write(title, text(POPUP_TITLE, "!!R47_FACTION_CURRENCY_CONVERSION_TITLE"));
    Write(contentText, text(CONTENT_TEXT, "!!R47_FACTION_CURRENCY_CONVERSION_CONTENT"));
    Write(quantityText, "x" + Grouped(info && info->KeyExists(QUANTITY) ? info->Get<int>(QUANTITY) : 10));
    Write(buttonOkLabel, text(BUTTON_OK_LABEL, "!!BUTTON_OK"));
    co_await UIScreen::PushRoutine(info);
}
