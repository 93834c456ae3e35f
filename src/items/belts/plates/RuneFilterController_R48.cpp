#include "items/belts/plates/RuneFilterController_R48.h"

#include "app/assets/ZQXLODManager.h"
#include "core/Follow.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/core/Text.h"
#include "engine/render/Material.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Button.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Text.h"
#include "items/belts/BeltRuneManager_R39.h"
#include "items/belts/BeltScreens.h"
#include "items/belts/plates/RuneEffectData.h"
#include "items/belts/plates/RuneInventoryScreen_R39.h"
#include "items/belts/plates/RuneItem_R39.h"
#include "items/belts/plates/SellRuneConfirmPopup_R39.h"
#include "items/ItemEvents.h"
#include "items/tiles/SharedSpritesHolder.h"
#include "superstars/hub/EnhanceInfo.h"
#include "ui/PlaySound.h"
#include "ui/popups/Tell.h"
#include "ui/popups/UIToolTipController.h"
#include "ui/stack/CloseWhenOnTop.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/TemplateParts.h"

DESCRIBE(RuneFilterController_R48)
{
    TEMPLATE("Prefabs/frontEnd_medalFilter_r48");
    FIELDS(statItemTemplate, rarityItemTemplate, offenseGemGrid, offenseMoveGrid, defenseGrid, criticalGrid, rarityGrid, tierGrid)
    FIELDS(hpIncreaseItemScript, txtResultNumber, btnSellAll, btnApplyFilter)
    FIELD(boostItemScripts).Size(2);
    OPTIONAL_FIELDS(middleContent, infoButtons)
    BUTTONS(OnClickApplyFilter, OnClickSellAll, ClearAll, OnClickOffenseInfoButton, OnClickDefenseInfoButton, OnClickBoostedInfoButton,
        OnClickCriticalInfoButton, OnClickRarityInfoButton, OnClickTierInfoButton)
}

static const ScreenFacts s_facts(
    "frontEnd_medalFilter_r48", {.barWhenLeft = TitleBarStays::Always, .barWhenItComes = TitleBarStays::Always});

using Filter = RuneFilterController_R48;

Routine RuneFilterController_R48::PushRoutine(Ptr<ScreenInfo> info)
{
    runeInventoryScreen_R39 = info->Get<Ref<RuneInventoryScreen_R39>>("runeInventoryScreenScript");
    runeFilterManager = runeInventoryScreen_R39->runeFilterManagerR48;
    BuildItems();
    ClearAll();
    FixBugOverflowOnLowHD(middleContent);
    co_await UIScreen::PushRoutine(info);
}

void RuneFilterController_R48::OnEnabled() { Follow(this, ICMultiplayerEvent::onDustRuneCallback, &Filter::OnDustRuneCallback); }

void RuneFilterController_R48::FixBugOverflowOnLowHD(const Ref<SceneObject>& top)
{
    if (!top || !ZQXLODManager::IsLowEndDevice()) return;
    Ptr<Material> plain;
    for (const Ref<Graphic>& graphic : top->GetComponentsBelow<Graphic>(Inactive::Include)) {
        if (graphic->GetMaterial()->GetName() != "FastUI") continue;
        if (!plain) plain = New<Material>("UI/Default", Shader::Find("UI/Default"));
        graphic->SetMaterial(plain);
    }
}

// ---- What can be asked for

Ref<RuneFilter_StatItem_R48> RuneFilterController_R48::AddTo(Items& items, const Ref<SceneObject>& grid)
{
    items.Add(Instantiate(statItemTemplate, grid)->GetComponent<RuneFilter_StatItem_R48>());
    return items.back();
}

void RuneFilterController_R48::BuildItems()
{
    for (const Ref<SceneObject>& grid : {offenseGemGrid, offenseMoveGrid, defenseGrid, criticalGrid, rarityGrid, tierGrid}) Empty(grid);
    for (Items* items :
        {&offenseGemItemScripts, &offenseMoveItemScripts, &defenseItemScripts, &criticalItemScripts, &rarityItemScripts, &tierItemScripts})
        items->clear();
    const Ref<SharedSpritesHolder> pictures = SharedSpritesHolder::Instance();
    const auto text = [](std::string_view key) { return ZQXLocalization::Get(key); };
    const auto click = [this](auto handler, auto what) {
        return Bind(this, [handler, what](Filter& self, bool state) { (self.*handler)(what, state); });
    };

    for (int i = 0; i < int(std::size(Manager::gemTypeList)); ++i) {
        const GemType color = Manager::gemTypeList[i];
        AddTo(offenseGemItemScripts, offenseGemGrid)->Populate(pictures->GetIconGemSprite(color), "", click(&Filter::OnClickOffenseGem, i));
        AddTo(offenseMoveItemScripts, offenseMoveGrid)
            ->Populate(pictures->GetMoveCardFameSprite(color), "", click(&Filter::OnClickOffenseMove, i), /*isMove=*/true);
    }

    using Type = EnhanceInfo::InfoType;
    const auto stat = [&](Type type) { return pictures->GetSSEnhanceTypeIcon(int(type)); };
    const struct {
        Ptr<Sprite> picture;
        const char* title;
        bool isMove, isDefense;
    } defenses[] = {
        {pictures->GetIconGemSprite(GemType::Rainbow), "!!RUNE_FILTER_GEMS", false, true},
        {pictures->GetMoveCardFameSprite(GemType::Rainbow), "!!RUNE_FILTER_MOVES", true, true},
        {stat(Type::DodgeGems), "!!RUNE_FILTER_DODGE_GEMS", false, false},
        {stat(Type::DodgeMoves), "!!RUNE_FILTER_DODGE_MOVES", false, false},
    };
    for (int i = 0; i < int(std::size(defenses)); ++i)
        AddTo(defenseItemScripts, defenseGrid)
            ->Populate(
                defenses[i].picture, text(defenses[i].title), click(&Filter::OnClickDefense, i), defenses[i].isMove, defenses[i].isDefense);

    boostItemScripts[0]->Populate(nullptr, text("!!RUNE_FILTER_POINTS"), click(&Filter::OnClickBoostedType, BuffParamType::Absolute));
    boostItemScripts[1]->Populate(nullptr, text("!!RUNE_FILTER_PERCENT"), click(&Filter::OnClickBoostedType, BuffParamType::Percent));

    const struct {
        Type icon;
        const char* title;
    } criticalIcons[] = {{Type::CritGems, "!!RUNE_FILTER_LUCKY_GEMS"}, {Type::CritMoves, "!!RUNE_FILTER_LUCKY_MOVES"},
        {Type::CritDMGGems, "!!RUNE_FILTER_LUCKY_GEM_HITS"}, {Type::CritDMGMoves, "!!RUNE_FILTER_LUCKY_MOVE_HITS"}};
    for (int i = 0; i < int(std::size(criticalIcons)); ++i)
        AddTo(criticalItemScripts, criticalGrid)
            ->Populate(
                stat(criticalIcons[i].icon), text(criticalIcons[i].title), click(&Filter::OnClickSpecialEffect, Manager::criticalList[i]));
    hpIncreaseItemScript->Populate(
        stat(Type::UpHealth), text("!!TEXT_INCREASE"), click(&Filter::OnClickSpecialEffect, Manager::SpecialStatType::HPIncrease));
    BuildTiersAndRarities();
}

void RuneFilterController_R48::BuildTiersAndRarities()
{
    BuffRuneEffectDataManager_R39::Instance().GetDatabase(); // it knows the highest tier once it has been read
    const int maxShowStarLevel = std::min(BuffRuneEffectData::maxStarLvl, MiscParams::Instance().MaxShowTierRune);
    for (int tier = 1; tier <= maxShowStarLevel; ++tier)
        AddTo(tierItemScripts, tierGrid)->Populate(nullptr, std::to_string(tier), Bind(this, [tier](Filter& self, bool) {
            self.OnClickTier(tier);
        }));
    const int maxShowRarity = std::min(MiscParams::Instance().MaxShowRarityRune + 1, int(RuneRarity::Count));
    for (int i = 0; i < maxShowRarity; ++i) {
        const RuneRarity rarity = RuneRarity(i);
        const auto tile = Instantiate(rarityItemTemplate, rarityGrid)->GetComponent<RuneFilter_RarityItem_R48>();
        tile->Populate(rarity, ZQXLocalization::Get("!!R48_MEDAL_RARITY_" + ToUpper(NameOf(rarity))),
            Bind(this, [rarity](Filter& self, bool) { self.OnClickRarity(rarity); }));
        rarityItemScripts.Add(tile);
    }
}

void RuneFilterController_R48::OnClickOffenseGem(int place, bool state)
{
    runeFilterManager->SelectOffenseGem(place, state);
    UpdateUI();
}
void RuneFilterController_R48::OnClickOffenseMove(int place, bool state)
{
    runeFilterManager->SelectOffenseMove(place, state);
    UpdateUI();
}
void RuneFilterController_R48::OnClickDefense(int place, bool state)
{
    runeFilterManager->SelectDefenseStat(place, state);
    UpdateUI();
}
void RuneFilterController_R48::OnClickSpecialEffect(Manager::SpecialStatType stat, bool state)
{
    runeFilterManager->SelectSpecialEffectStat(stat, state);
    UpdateUI();
}
void RuneFilterController_R48::OnClickRarity(RuneRarity rarity)
{
    runeFilterManager->SelectRarityStat(rarity);
    UpdateUI();
}
void RuneFilterController_R48::OnClickTier(int tier)
{
    runeFilterManager->SelectTierStat(tier);
    UpdateUI();
}

// In points or in percent: the one turns the other off.
void RuneFilterController_R48::OnClickBoostedType(BuffParamType type, bool state)
{
    const bool isPercent = type == BuffParamType::Percent;
    if (state && runeFilterManager->GetActiveStateOfBoostedType(isPercent ? BuffParamType::Absolute : BuffParamType::Percent))
        boostItemScripts[isPercent ? 0 : 1]->OnClick();
    runeFilterManager->SelectBoostedType(type, state);
    UpdateUI();
}

// ---- What has been found

void RuneFilterController_R48::UpdateUI()
{
    const int free = runeFilterManager->GetCanSellResultNumber(), all = runeFilterManager->GetAllRuneIDListResult().Count();
    Write(txtResultNumber, runeFilterManager->IsEmpty() ? ZQXLocalization::Get("!!RUNE_FILTER_ASK")
                                                        : ZQXLocalization::Fill("!!RUNE_FILTER_FOUND", all, all - free));
    txtResultNumber->SetColor(free == 0 ? Color{1, 1, 1, 1} : Color{1, 220 / 255.0f, 0, 1});
    btnApplyFilter->SetInteractable(free > 0);
    btnSellAll->SetInteractable(free > 0);
}

void RuneFilterController_R48::UpdateFiltersState()
{
    const auto show = [](const Items& items, auto isActive) {
        for (int i = 0; i < items.Count(); ++i) items[size_t(i)]->SetState(isActive(i));
    };
    const Manager& chosen = *runeFilterManager;
    show(offenseGemItemScripts, [&](int i) { return chosen.GetActiveStateOfOffenseGem(i); });
    show(offenseMoveItemScripts, [&](int i) { return chosen.GetActiveStateOfOffenseMove(i); });
    show(defenseItemScripts, [&](int i) { return chosen.GetActiveStateOfDefenseStat(i); });
    show(boostItemScripts,
        [&](int i) { return chosen.GetActiveStateOfBoostedType(i == 0 ? BuffParamType::Absolute : BuffParamType::Percent); });
    show(criticalItemScripts, [&](int i) { return chosen.GetActiveStateOfCriticalStat(i); });
    show(tierItemScripts, [&](int i) { return chosen.GetActiveStateOfTierStat(i + 1); });
    show(rarityItemScripts, [&](int i) { return chosen.GetActiveStateOfRarityStat(RuneRarity(i)); });
    hpIncreaseItemScript->SetState(chosen.GetActiveStateOfHPIncreaseStat());
    UpdateUI();
}

void RuneFilterController_R48::ClearAll()
{
    runeFilterManager->ClearAll();
    UpdateFiltersState();
}

void RuneFilterController_R48::OnClickApplyFilter()
{
    if (runeFilterManager->GetCanSellResultNumber() == 0) return;
    if (runeInventoryScreen_R39) runeInventoryScreen_R39->ApplyRuneFiltersResult(runeFilterManager->GetAllRuneIDListResult());
    Back();
}

void RuneFilterController_R48::OnClickSellAll()
{
    const List<Ptr<RuneItem_R39>> runes = runeFilterManager->GetCanSellRuneListResult();
    if (runes.empty()) return Toast("!!R39_RUNE_NOT_FOUND");
    SellRuneConfirmPopup_R39::ShowConfirmPopup("!!R39_DUST_RUNE_CONFIRM_POPUP_TITLE", RuneInventoryScreen_R39::DescribeSale(runes),
        "BuffRuneCurrency", RuneInventoryScreen_R39::PriceOf(runes), Bind(this, [runes](Filter& self) {
            BeltRuneManager_R39::GetBeltRuneManager()->DustRunes(runes, nullptr);
            self.ClearAll();
        }));
}

void RuneFilterController_R48::OnDustRuneCallback(bool success)
{
    if (success) {
        PlaySound("Sounds/Coins");
        if (runeInventoryScreen_R39) runeInventoryScreen_R39->UnSelectRune();
        Toast("!!R48_MEDAL_FILTER_SELL_ALL_TOAST_MESSAGE");
    }
    StartRoutine(CloseWhenOnTop(this));
}

void RuneFilterController_R48::Explain(FilterOption option)
{
    static constexpr const char* kTexts[] = {"!!R48_MEDAL_FILTER_POPUP_OFFENSE_INFO_TEXT", "!!R48_MEDAL_FILTER_POPUP_DEFENSE_INFO_TEXT",
        "!!R48_MEDAL_FILTER_POPUP_BOOST_INFO_TEXT", "!!R48_MEDAL_FILTER_POPUP_CRITICAL_INFO_TEXT",
        "!!R48_MEDAL_FILTER_POPUP_RARITY_INFO_TEXT", "!!R48_MEDAL_FILTER_POPUP_TIER_INFO_TEXT"};
    UIToolTipController::Instance()->Show(infoButtons[size_t(option)], {.tailDirection = UIToolTipController::TailDirection::Down},
        ZQXLocalization::Get(kTexts[size_t(option)]));
}
