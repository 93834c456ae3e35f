#pragma once
#include "engine/core/Callback.h"
#include "engine/core/Enum.h"
#include "engine/scene/Component.h"
#include "superstars/Forward.h"

class AudioClip;
class ClassTierInfoController;
class Image;
class PosterTileCell;
class RewardEntry;
class Text;
class Texture;
class UITweenController;
enum class PosterUsageType : int;

// What a tap does.
ENUM(PosterTileMode, Recruit = 0, DisplayOnly, Swap, PostMatch, MoveUpgrade, RecruitFromGachaList, PosterReveal)

// The card of a poster or of shards, with the banners and tweens by which screens reveal, burn and shatter it.
class PosterTileScript : public Component {
    COMPONENT(PosterTileScript, Component)
public:
    using PictureCallback = Callback<const Ptr<Texture>&>;

    void Populate(const Ptr<PosterData>& poster, int amount = 1, PictureCallback pictureLoaded = nullptr);
    void Populate(const Ptr<RewardEntry>& reward, PictureCallback pictureLoaded = nullptr); // a tap then explains it
    void PopulateShard(const Ptr<RewardEntry>& reward, bool useBanner, PictureCallback pictureLoaded = nullptr);
    void UpdatePosterBanner(PosterUsageType usage, const Ptr<PosterData>& poster); // what a revealed one does for the player
    const Ptr<PosterData>& GetPosterData() const { return Poster; }

    void SetShardAmountText(const std::string& text);
    void SetTechPoint(int points);
    void SetTPPosterPoint(int points);
    void SetActiveClassTier(bool active);
    void SetActiveTPPosterValue(bool active);
    void SetActiveRarity(bool active);
    void SetActiveTPBanner(bool active);
    void ShowShatterOverlay(bool shown);
    void ShowBackgroundFrame();

    bool IsSelected() const { return selected; }
    void SetSelectStatus(bool isSelected);
    void Select() { SetSelectStatus(true); }
    void Unselect() { SetSelectStatus(false); }

    void OnClickPoster();
    void OnClickShard();
    void OnClickPosterDefault(Ref<PosterTileScript> tile);

    void RefreshOverlay();
    void ClearOverlays() {} // each fill sets them anew
    void RefreshOverlayAll() { RefreshOverlaysBeside(*this); }
    static void RefreshOverlaysBeside(const Component& tile); // of all poster tiles below its parent

    // For the sequence in which a superstar evolves.
    void BurnPoster();
    void ForceEndBurnPoster();
    void ReUpdatePosterStar(const WrestlerItem& wrestler); // hollows the stars that it has yet to fill
    void SetHollowFor6Star();
    Ref<SceneObject> GetNewStar_R56() const;

    PosterTileMode TileMode = PosterTileMode::Recruit;
    Ptr<PosterData> Poster; // none for shards
    Ptr<RewardEntry> mReward;
    Ptr<PosterTileCell> PosterTileCellData; // its row, in a list
    Callback<Ref<PosterTileScript>> OnClickCallback;
    bool mRecruitable = false;
    bool isOpeningShardAnimation = false; // taps do nothing meanwhile
    float ScaleInGrid = 0.2f, ScaleWhenZoomed = 1;

    // Parts of the template
    Ref<UITweenController> ShowTween, HideTween, SashRevealTween, GlintFXTween, BurnTween, FlipTween;
    Ref<UITweenController> shardDuplicateTween, SashRevealTweenForShard;
    Ref<Image> PosterIcon, BackgroundFrame, BurnEdgeImage;
    List<Ref<SceneObject>> RarityStars;
    Ref<SceneObject> RarityParent;
    Ref<Image> newRarityStar; // one star with a number, from six on
    Ref<Text> txtNewRarityStar;
    Ref<SceneObject> SelectedGroup, CantRecruitGroup, ShatterOverlay, BurnFXTemplate;
    Ref<SceneObject> mFuseBanner, mTPBanner, shardFrame, shardBanner;
    Ref<Text> mTPText, mTPPosterText, shardAmountText, shardBannerText;
    Ptr<AudioClip> PosterSelectSound, PosterUnselectSound;
    Ref<SceneObject> classTierTemplate;
    Ref<Transform> classTierParent;
    Ref<ClassTierInfoController> classTierInfo; // made for the first superstar

private:
    void ShowPicture(const std::string& path, PictureCallback loaded);
    void ToggleSelection();
    void RecruitFromGachaList();

    bool selected = false;
    int m_pictureLoad = 0;
};
