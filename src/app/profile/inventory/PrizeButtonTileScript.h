#pragma once
#include "engine/core/Callback.h"
#include "engine/core/Math.h"
#include "engine/scene/Component.h"
#include "superstars/Forward.h"

class AudioClip;
class BeltItemDisplayController_R39;
class Image;
class InventoryItem;
class RewardEntry;
class RuneTileScript_R39;
class Sprite;
class Text;
class ZQXText;

// A reward in the lists after matches, of leaderboards, loot boxes and contests. A tap explains it.
class PrizeButtonTileScript : public Component {
    COMPONENT(PrizeButtonTileScript, Component)
public:
    struct Look {
        bool isSpacey = false; // the amount stands below the picture
        bool showsShadow = false;
        bool isInvasion = false;
        bool checksFuseUp = false;
        bool disablesFadeIn = false;
        bool isMentorBonus = false;
        bool isWarScoreBuff = false;
    };

    void Populate(const Ptr<Sprite>& picture, const std::string& text, Callback<Ref<SceneObject>> click, const Look& look);
    void Populate(const Ptr<RewardEntry>& reward, const Look& look);
    void PopulateHealthLootBox(int percent, bool isSpacey);
    void PopulateRuneBeltReward(const Ptr<RewardEntry>& reward);
    void FitPrizeImage(float frameWidth, float frameHeight); // as large as the frame allows

    void OnClickItem();
    void OnClickHealthImage();

    static bool IsRune(const InventoryItem& item);
    static bool IsBelt(const InventoryItem& item);
    static bool IsBeltRune(const InventoryItem& item) { return IsRune(item) || IsBelt(item); }

    Ref<Text> prizeAmountText, tpAmountText;
    Ref<Image> prizeImage, healthImage, numberShadow;
    Ref<SceneObject> RarityStarGroup;
    List<Ref<SceneObject>> RarityStars;
    Ptr<AudioClip> clickSound;
    Ref<SceneObject> shardFrame;
    Ptr<RewardEntry> rewardEntry;
    Callback<Ref<SceneObject>> onClick;
    bool isInvasionReward = false;
    Ref<SceneObject> mFuseUpBanner, baseContainer, r39Container;
    Ref<RuneTileScript_R39> runeTilePrefab;
    Ref<BeltItemDisplayController_R39> beltTilePrefab;
    Ref<Image> newRarityStar;
    Ref<ZQXText> txtNewRarityStar;

private:
    void Reset();
    void SetAmount(const std::string& text, const Look& look, bool wantsShadow);
    void OnClickCurrency(const CurrencyData& currency);
    void OnClickPoster(const InventoryItem& item);

    std::optional<Color> m_amountColor;
    std::optional<Vector2> m_frame; // of the picture
    Ref<RuneTileScript_R39> runeTile;
    Ref<BeltItemDisplayController_R39> beltTile;
};
