#pragma once
#include "engine/core/List.h"
#include "engine/core/Math.h"
#include "engine/core/Routine.h"
#include "superstars/Forward.h"
#include "ui/stack/UITabScreen.h"

class AudioClip;
class BossBreakerItem;
class BossBreakerTreeTileScript_R53;
class Image;
class Text;

// A superstar's skills against the boss: the player unlocks and raises them with the coins of the superstar's style, and takes one along.
class BossBreakerTreeController_R53 : public UITabScreen {
    COMPONENT(BossBreakerTreeController_R53, UITabScreen)
public:
    static constexpr char INFO_WRESTLER[] = "wrestler";

    void UpdateCurrencyAmount();
    void UpdateFakeUICurrencyAmount(int cost); // as it will be once the server has agreed
    int64_t GetFakeAmount() const { return currentFakeCurrencyAmount; }
    void ShowEquipped(const Ref<BossBreakerTreeTileScript_R53>& tile); // until the server has said what is true
    void Refresh();
    void OnClickInfo();
    void OnClickCurrency();
    void OnClickAddCurrencyButton();
    static void OfferCurrency(const Ptr<CurrencyData>& currency); // tells where there is more

    void Populate(Ptr<ScreenInfo> info) override;
    void OnEnabled() override;

    Ptr<WrestlerItem> wrestlerItem;
    Ptr<CurrencyData> cData; // of the style; may be none

private:
    void DeactiveAllBossBreakers();
    Routine ShowEquippedSoon(Ref<BossBreakerTreeTileScript_R53> tile);
    void OnBossBreakerUpgraded(const std::string&, int) { Refresh(); }
    void OnBossBreakerEquipped(const std::string&) { Refresh(); }

    int64_t currentCurrencyAmount = 0, currentFakeCurrencyAmount = 0;
    List<Ref<BossBreakerTreeTileScript_R53>> m_tiles;
    RoutineHandle m_equipping;

    Ref<SceneObject> list, infoButton;
    Ref<BossBreakerTreeTileScript_R53> tilePrefab;
    Ref<Image> currencyIcon;
    Ref<Text> currencyAmount;
};

class BossBreakerTreeTileScript_R53 : public Component {
    COMPONENT(BossBreakerTreeTileScript_R53, Component)
public:
    enum class State { Locked, Unlocked, Equipped };

    void Populate(const Ptr<BossBreakerItem>& breaker, const Ref<BossBreakerTreeController_R53>& tree);
    void UpdateUI();
    void ShowState(State state);
    State GetState() const { return uiState; }
    void UpgradeBossBreaker();
    void EquipBossBreaker();

private:
    void ShowLevel(const BossBreakerItem& breaker, int64_t owned);
    std::string GetMissingRequirement() const; // empty: there is none

    Ptr<BossBreakerItem> bossBreakerItem;
    Ref<BossBreakerTreeController_R53> tree;
    State uiState = State::Locked;
    bool upgradeAble = false, isUpgrading = false;
    int currentLevelUpCost = 0;

    Ref<Image> icon, currencyIcon, levelUpImage;
    Ref<Text> levelText, nameText, descriptionText, costText, levelUpText, requirementText;
    Ref<SceneObject> lockedLook, equippedLook, equipButton, equippedLabel, levelUpObject, maxLevelObject, requirementObject, effectRoot;
    Ref<SceneObject> levelUpEffect, equipEffect; // templates
    Color affordableColor, tooDearColor;
    Ptr<AudioClip> clickableSound, notClickableSound;
};
