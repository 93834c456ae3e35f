#include "items/flags/FlagCosts.h"

#include "analytics/LKAnalyticsTransaction.h"
#include "app/assets/ZQXResourceManager.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "engine/scene/Find.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "items/CurrencyData.h"
#include "ui/TemplateParts.h"
#include "ui/text/HeldOfNeeded.h"

static int64_t Held(const CurrencyData& currency) { return PlayerInfoScript::Resources().GetCurrencyAmount(currency.ID); }

void FlagCosts::Show(const List<Ref<SceneObject>>& places, const List<Ptr<CurrencyData>>& currencies, const List<int>& amounts)
{
    for (size_t i = 0; i < places.size(); ++i) {
        const Ptr<CurrencyData> currency = i < currencies.size() && i < amounts.size() ? currencies[i] : nullptr;
        Switch(places[i], bool(currency));
        if (!currency) continue;
        const Ref<SceneObject> icon = FindBelow(*places[i], "Icon"), value = FindBelow(*places[i], "Val");
        if (icon) ZQXResourceManager::LoadOnDemandLooseTextureToImage(currency->IconTexture, icon->GetComponent<Image>());
        if (value) Write(value->GetComponent<Text>(), HeldOfNeeded(Held(*currency), amounts[i]));
    }
}

void FlagCosts::GiveMissing(const List<Ptr<CurrencyData>>& currencies, const List<int>& amounts)
{
    for (size_t i = 0; i < currencies.size() && i < amounts.size(); ++i)
        if (currencies[i] && Held(*currencies[i]) < amounts[i])
            PlayerInfoScript::Resources().AddCurrencyToInventoryLocal(currencies[i]->ID, amounts[i], LKAnalyticsTransaction::IGNORE());
}
