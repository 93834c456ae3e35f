#pragma once
#include "app/profile/inventory/CurrencyTileScript.h"
#include "core/Singleton.h"
#include "engine/core/Math.h"
#include "engine/core/Value.h"
#include "superstars/PosterTileScript.h"

class Image;
class MailRewardRewardItemTileScript;
class RewardEntry;
class Texture;

// Finds the tile that suits a reward, and fills it.
class ItemManager : public Singleton<ItemManager> {
    COMPONENT(ItemManager, Singleton<ItemManager>)
public:
    struct Options {
        PosterTileMode posterMode = PosterTileMode::DisplayOnly;
        CurrencyTileScript::TileMode currencyMode = CurrencyTileScript::TileMode::WithAmount;
        bool isGachaReveal = false; // taps do nothing
        bool showsItemPopup = false; // they explain the item
        bool explainsBeltsAndRunes = false;
    };

    // A tile below the parent; none for kinds without one.
    Ref<SceneObject> PopulateItemPanel(const Ref<SceneObject>& parent, const Ptr<RewardEntry>& reward, const Options& options);
    Ref<SceneObject> PopulateRewardForDailyMission(const Ref<SceneObject>& parent, const Ptr<RewardEntry>& reward, bool isDailyMissionAll, const Options& options);
    Ref<SceneObject> PopulateRewardForMonthlyCalendar(const Ref<SceneObject>& parent, const Ptr<RewardEntry>& reward, bool isBonus);

    // The picture of a reward text such as "SoftCurrency:500"; answers the amount.
    static int LoadItemSpriteToImage(const Ref<Image>& image, std::string_view reward, Callback<const Ptr<Texture>&> done = nullptr);
    static void LoadRewardIcon(const Ref<Image>& image, const RewardEntry& reward);
    // Fills the tile of a mail from a reward text, or from the record of a belt or rune.
    static void SetRewardIconTexture(const Ref<SceneObject>& tile, std::string reward, bool isFactionLevelUp, float beltScale, float runeScale);
    static void PopulateBeltRuneReward(MailRewardRewardItemTileScript& tile, const Value& record, float beltScale, float runeScale);

private:
    Ref<SceneObject> MakeSkinTile(const Ref<SceneObject>& parent, const Ptr<RewardEntry>& reward, bool explains);
    Ref<SceneObject> MakeMissionTile(const Ref<SceneObject>& parent, const Ptr<RewardEntry>& reward, float posterScale, float shardScale, float otherScale,
                                     bool tapsCurrency);
};
