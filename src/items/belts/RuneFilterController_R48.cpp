#include "items/belts/RuneFilterController_R48.h"

#include "battle/rules/Enums.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/assets/Resources.h"
#include "engine/core/Format.h"
#include "engine/core/Hash.h"
#include "engine/core/Text.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "items/belts/BeltRuneManager_R39.h"
#include "items/belts/BeltScreens.h"
#include "items/belts/RuneEffectData.h"
#include "items/belts/RuneInventoryScreen_R39.h"
#include "items/belts/RuneItem_R39.h"
#include "items/belts/SellRuneConfirmPopup_R39.h"
#include "items/tiles/SharedSpritesHolder.h"
#include "superstars/hub/EnhanceInfo.h"
#include "ui/popups/ToastController.h"
#include "ui/popups/UIToolTipController.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/TemplateParts.h"

DESCRIBE(RuneFilter_StatItem_R48)
{
    TEMPLATE("Prefabs/Runes/FilterItem");
    FIELDS(background, icon, textTitle)
    OPTIONAL_FIELDS(activeColor, inactiveColor, activeGround, inactiveGround)
    BUTTONS(OnClick)
}
DESCRIBE(RuneFilterController_R48)
{
    TEMPLATE("Prefabs/frontEnd_medalFilter_r48");
    FIELDS(grids, itemTemplate, txtResultNumber, btnSellAll, btnApplyFilter)
    OPTIONAL_FIELDS(infoButtons)
    BUTTONS(OnClickApplyFilter, OnClickSellAll, ClearAll, OnClickInfo)
}

static const ScreenFacts s_facts(
    "frontEnd_medalFilter_r48", {.barWhenLeft = TitleBarStays::Always, .barWhenItComes = TitleBarStays::Always});

// ---- One thing to look for

void RuneFilter_StatItem_R48::Populate(const Ptr<Sprite>& picture, const std::string& title, Callback<bool> callback)
{
    onClick = std::move(callback);
    Switch(icon, bool(picture));
    if (picture) icon->SetSprite(picture);
    Switch(textTitle, !title.empty());
    Write(textTitle, title);
    SetState(false);
}

void RuneFilter_StatItem_R48::OnClick()
{
    const Callback<bool> callback = onClick;
    callback(!isActive);
}

void RuneFilter_StatItem_R48::SetState(bool active)
{
    isActive = active;
    background->SetColor(active ? activeGround : inactiveGround);
    icon->SetColor(active ? activeColor : inactiveColor);
    textTitle->SetColor(active ? activeColor : inactiveColor);
}

// ---- The screen

static std::string ToHex(const Color& color)
{
    std::string digits;
    for (const float part : {color.r, color.g, color.b}) digits += Hex(std::string(1, char(ToInt(part * 255))));
    return digits;
}

Routine RuneFilterController_R48::PushRoutine(Ptr<ScreenInfo> info)
{
    runeInventoryScreen_R39 = info->Get<Ref<RuneInventoryScreen_R39>>("runeInventoryScreenScript");
    runeFilterManager = info->Get<Ptr<Manager>>("filter");
    runeFilterManager->ClearAll();
    BuildItems();
    UpdateUI();
    co_await UIScreen::PushRoutine(info);
}

void RuneFilterController_R48::Add(Manager::Kind kind, int bit, const Ptr<Sprite>& picture, const std::string& title)
{
    const auto tile = Instantiate(itemTemplate, grids[kind])->GetComponent<RuneFilter_StatItem_R48>();
    tile->Populate(picture, title, Bind(this, [kind, bit](RuneFilterController_R48& self, bool state) {
        self.runeFilterManager->Select(kind, bit, state);
        self.UpdateUI();
    }));
    m_items.Add({tile, kind, bit});
}

void RuneFilterController_R48::BuildItems()
{
    for (const Ref<SceneObject>& grid : grids) Empty(grid);
    m_items = {};
    const Ref<SharedSpritesHolder> pictures = SharedSpritesHolder::Instance();
    const auto gem = [&](GemType color) { return pictures ? pictures->GetIconGemSprite(color) : nullptr; };
    const auto move = [&](GemType color) {
        const Color look = pictures && color != GemType::Rainbow ? pictures->GetGemColor(color) : Color{1, 1, 1, 1};
        return Resources::Load<Sprite>(Format("Shapes/Fist#{0}", ToHex(look)));
    };
    const auto stat = [&](EnhanceInfo::InfoType type) { return pictures ? pictures->GetSSEnhanceTypeIcon(int(type)) : nullptr; };
    for (const GemType color :
        {GemType::Black, GemType::Red, GemType::Blue, GemType::Green, GemType::Yellow, GemType::Purple, GemType::Rainbow}) {
        const int bit = color == GemType::Rainbow ? Manager::RAINBOW_GEM_VALUE : int(color);
        Add(Manager::OffenseGem, bit, gem(color));
        Add(Manager::OffenseMove, bit, move(color));
    }
    using Type = EnhanceInfo::InfoType;
    const auto text = [](std::string_view key) { return ZQXLocalization::Get(key); };
    Add(Manager::Defense, Manager::DefenseGem, nullptr, text("!!RUNE_FILTER_GEMS"));
    Add(Manager::Defense, Manager::DefenseMove, nullptr, text("!!RUNE_FILTER_MOVES"));
    Add(Manager::Defense, Manager::DodgeGem, stat(Type::DodgeGems), text("!!RUNE_FILTER_DODGE_GEMS"));
    Add(Manager::Defense, Manager::DodgeMove, stat(Type::DodgeMoves), text("!!RUNE_FILTER_DODGE_MOVES"));
    Add(Manager::Boost, int(BuffParamType::Absolute), nullptr, text("!!RUNE_FILTER_POINTS"));
    Add(Manager::Boost, int(BuffParamType::Percent), nullptr, text("!!RUNE_FILTER_PERCENT"));
    Add(Manager::Special, Manager::CritGems, stat(Type::CritGems), text("!!RUNE_FILTER_LUCKY_GEMS"));
    Add(Manager::Special, Manager::CritMoves, stat(Type::CritMoves), text("!!RUNE_FILTER_LUCKY_MOVES"));
    Add(Manager::Special, Manager::CritDMGGems, stat(Type::CritDMGGems), text("!!RUNE_FILTER_LUCKY_GEM_HITS"));
    Add(Manager::Special, Manager::CritDMGMoves, stat(Type::CritDMGMoves), text("!!RUNE_FILTER_LUCKY_MOVE_HITS"));
    Add(Manager::Special, Manager::HPIncrease, nullptr, text("!!RUNE_FILTER_HEALTH"));

    BuffRuneEffectDataManager_R39::Instance().GetDatabase(); // it knows the highest tier once it has been read
    const MiscParams& settings = MiscParams::Instance();
    for (int tier = 1; tier <= std::min(BuffRuneEffectData::maxStarLvl, settings.MaxShowTierRune); ++tier)
        Add(Manager::Tier, 1 << tier, nullptr, std::to_string(tier));
    for (int rarity = 0; rarity <= std::min(settings.MaxShowRarityRune, int(RuneRarity::Legendary)); ++rarity)
        Add(Manager::Rarity, 1 << rarity, nullptr, text("!!R48_MEDAL_RARITY_" + ToUpper(NameOf(RuneRarity(rarity)))));
}

void RuneFilterController_R48::UpdateUI()
{
    for (const Item& item : m_items) item.tile->SetState(runeFilterManager->IsSelected(item.kind, item.bit));
    const int free = runeFilterManager->GetCanSellRuneListResult().Count(), all = runeFilterManager->GetAllRuneListResult().Count();
    const bool isAsked = m_items.Any([this](const Item& item) { return runeFilterManager->IsSelected(item.kind, item.bit); });
    Write(txtResultNumber,
        isAsked ? ZQXLocalization::Fill("!!RUNE_FILTER_FOUND", all, all - free) : ZQXLocalization::Get("!!RUNE_FILTER_ASK"));
    btnApplyFilter->SetInteractable(free > 0);
    btnSellAll->SetInteractable(free > 0);
}

void RuneFilterController_R48::ClearAll()
{
    runeFilterManager->ClearAll();
    UpdateUI();
}

void RuneFilterController_R48::OnClickApplyFilter()
{
    List<std::string> ids;
    for (const Ptr<RuneItem_R39>& rune : runeFilterManager->GetAllRuneListResult()) ids.Add(rune->ID);
    if (runeInventoryScreen_R39) runeInventoryScreen_R39->ApplyRuneFiltersResult(ids);
    Back();
}

void RuneFilterController_R48::OnClickSellAll()
{
    const List<Ptr<RuneItem_R39>> runes = runeFilterManager->GetCanSellRuneListResult();
    if (runes.empty()) return ToastController::ShowInformationalToast(ZQXLocalization::Get("!!R39_RUNE_NOT_FOUND"));
    const auto sell = [runes](RuneFilterController_R48& self) {
        BeltRuneManager_R39::GetBeltRuneManager()->DustRunes(
            runes, Bind(&self, [](RuneFilterController_R48& screen, bool success, const Value&) {
                if (success) {
                    PlaySound("Sounds/Coins");
                    ToastController::ShowInformationalToast(ZQXLocalization::Get("!!R54_SELL_RUNE_TOAST"));
                    if (screen.runeInventoryScreen_R39) screen.runeInventoryScreen_R39->UnSelectRune();
                }
                screen.Back();
            }));
    };
    SellRuneConfirmPopup_R39::ShowConfirmPopup("!!R39_DUST_RUNE_CONFIRM_POPUP_TITLE", RuneInventoryScreen_R39::DescribeSale(runes),
        "BuffRuneCurrency", RuneInventoryScreen_R39::PriceOf(runes), Bind(this, sell));
}

void RuneFilterController_R48::OnClickInfo(int place)
{
    static constexpr const char* kTexts[] = {"OFFENSE", "DEFENSE", "BOOST", "CRITICAL", "RARITY", "TIER"};
    if (place < 0 || place >= std::min(infoButtons.Count(), int(std::size(kTexts)))) return;
    UIToolTipController::Instance()->Show(infoButtons[size_t(place)], {.tailDirection = UIToolTipController::TailDirection::Down},
        ZQXLocalization::Get(std::string("!!R48_MEDAL_FILTER_POPUP_") + kTexts[place] + "_INFO_TEXT"));
}
