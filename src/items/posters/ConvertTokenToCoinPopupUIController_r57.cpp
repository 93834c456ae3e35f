#include "items/posters/ConvertTokenToCoinPopupUIController_r57.h"

#include "app/assets/ZQXResourceManager.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerRequests.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/animation/Tween.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Image.h"
#include "engine/ui/LayoutElement.h"
#include "engine/ui/Text.h"
#include "items/CurrencyData.h"
#include "items/posters/MomentPosterInventoryController_R57.h"
#include "net/TFServerOp.h"
#include "ui/effects/VFXManager.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/popups/Tell.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(ConvertTokenToCoinItemView_r57) { FIELDS(Icon, amountText) }
DESCRIBE(ConvertTokenToCoinRowView_r57) { FIELDS(rewardTileScripts) }
DESCRIBE(ConvertTokenToCoinPopupUIController_r57)
{
    TEMPLATE("Prefabs/convert_token_to_coin_popup_r57");
    FIELDS(title, content, buttonText, totalText, idleAnchor, scroller)
    BUTTONS(OnClickOK)
}
DESCRIBE(ConvertTokenToCoinRewardPopupController_r57)
{
    TEMPLATE("Prefabs/convert_token_to_coin_reward_popup_r57");
    FIELDS(openInventoryTween, closeInventoryTween, inventoryAnchor, explodeAnchor)
    OPTIONAL_FIELDS(coinsParent, coinIcon)
}

static int64_t AmountOf(const CurrencyData& currency) { return PlayerInfoScript::Resources().GetCurrencyAmount(currency.ID); }

// ---- What is converted

void ConvertTokenToCoinItemView_r57::SetData(const CurrencyData& currency, int64_t amount)
{
    if (!currency.IconTexture.empty()) ZQXResourceManager::LoadOnDemandLooseTextureToImage(currency.IconTexture, Icon);
    Write(amountText, ZQXLocalization::Fill("!!R57_CONVERT_TOKEN_TO_COIN_AMOUNT", ZQXLocalization::GetFormattedNumber(amount)));
}

void ConvertTokenToCoinRowView_r57::SetData(const List<LKResourceData::MomentTokenConvertInfo>& entries)
{
    for (int place = 0; place < rewardTileScripts.Count(); ++place) {
        const Ref<ConvertTokenToCoinItemView_r57>& view = rewardTileScripts[size_t(place)];
        Switch(view, place < entries.Count());
        if (place < entries.Count()) view->SetData(*entries[size_t(place)].Currency, AmountOf(*entries[size_t(place)].Currency));
    }
}

void ConvertTokenToCoinPopupUIController_r57::Setup()
{
    Write(title, ZQXLocalization::Get("!!R57_CONVERT_TOKEN_TO_COIN_TITLE"));
    Write(content, ZQXLocalization::Get("!!R57_CONVERT_TOKEN_TO_COIN_CONTENT"));
    Write(buttonText, ZQXLocalization::Get("!!R57_CONVERT_TOKEN_TO_COIN_BUTTON"));
    VFXManager::ReplaceAt(idleAnchor, "R57/FX_Redundant_Idle");
}

namespace {
class TokenRow : public ScrollerDataBase {
public:
    List<LKResourceData::MomentTokenConvertInfo> entries;
};
} // namespace

Routine ConvertTokenToCoinPopupUIController_r57::PushRoutine(Ptr<ScreenInfo> info)
{
    m_isSent = false;
    listMomentTokenConverts = info ? info->TryGet<List<Info>>(LIST_MOMENT_TOKEN_CONVERT_KEY) : List<Info>();
    List<Ptr<TokenRow>> rows;
    int64_t total = 0;
    for (const Info& entry : listMomentTokenConverts) {
        if (rows.empty() || rows.back()->entries.Count() == max_item_in_row) {
            rows.Add(New<TokenRow>());
            rows.back()->DataPopulateCallback = [](Ref<ScrollerTileCellView>, Ptr<ScrollerDataBase> row, Ref<SceneObject> cell) {
                cell->GetComponent<ConvertTokenToCoinRowView_r57>()->SetData(As<TokenRow>(row)->entries);
            };
        }
        rows.back()->entries.Add(entry);
        total += AmountOf(*entry.Currency) * entry.ConversionRate;
    }
    Write(totalText, ZQXLocalization::Fill("!!R57_CONVERT_TOKEN_TO_COIN_AMOUNT", ZQXLocalization::GetFormattedNumber(total)));
    constexpr float kRow = 156, kMargin = 8;
    if (const Ref<LayoutElement> window = scroller->GetComponent<LayoutElement>())
        window->SetMinHeight(kMargin + kRow * float(rows.Count()));
    scroller->SetData(rows);
    scroller->Reset(/*keepPosition=*/false);
    co_await UIScreen::PushRoutine(info);
    if (rows.empty()) CloseScreen();
}

void ConvertTokenToCoinPopupUIController_r57::OnClickOK()
{
    if (std::exchange(m_isSent, true)) return;
    const Value tokens = ValueMap();
    for (const Info& entry : listMomentTokenConverts) tokens.Set(entry.Currency->ID, AmountOf(*entry.Currency));
    Multiplayer::ConvertMomentTokenToCoin(tokens, Bind(this, &ConvertTokenToCoinPopupUIController_r57::OnConverted))
        ->IfLost(Bind(this,
            [](ConvertTokenToCoinPopupUIController_r57& self, bool) {
                self.m_isSent = false;
                Toast("!!SERVER_RESPONSE_COMMON");
            }))
        ->Execute();
}

void ConvertTokenToCoinPopupUIController_r57::OnConverted(bool success, const Value&)
{
    CloseScreen();
    if (!success && !SimplePopupController::Instance()->IsShowing()) Toast("!!SERVER_RESPONSE_COMMON"); // no reason was told
    if (!success) return;
    const Ref<MomentPosterInventoryController_R57>& page = MomentPosterInventoryController_R57::Instance;
    ConvertTokenToCoinRewardPopupController_r57::coinIconPosition = page ? page->GetCoinIconPosition() : Vector2();
    UIManager::Instance()->QueuePush("convert_token_to_coin_reward_popup_r57");
}

// ---- Coins on their way

Routine ConvertTokenToCoinRewardPopupController_r57::ShowRewardsAnimation()
{
    const Ref<VFXManager> effects = VFXManager::Instance();
    if (effects) effects->PlayInCanvas("R57/FX_Redundant_Explode", explodeAnchor, 5, explodeAnchor->GetTransform().GetPosition(), {});
    co_await Seconds(0.2);
    MoveCoinsToCoinIcon();
    PlayTween(openInventoryTween);
    co_await Seconds(0.28);
    if (effects) effects->PlayInCanvas("R57/FX_Redundant_Inventory", inventoryAnchor, 5, {coinIconPosition.x, coinIconPosition.y, 0}, {});
    co_await Seconds(1);
    PlayTween(closeInventoryTween);
    co_await Seconds(0.2);
    CloseScreen();
}

void ConvertTokenToCoinRewardPopupController_r57::MoveCoinsToCoinIcon()
{
    if (!coinsParent || !coinIcon) return;
    float seconds = 0.8f;
    for (const Ref<SceneObject>& coin : coinsParent->Children()) {
        Tween::Position(coin, {coinIconPosition.x, coinIconPosition.y, 0}, seconds);
        seconds += 0.05f;
    }
}
