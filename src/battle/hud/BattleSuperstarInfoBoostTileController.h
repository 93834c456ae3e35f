#pragma once
#include "engine/core/List.h"
#include "engine/core/Math.h"
#include "engine/scene/Component.h"
#include "superstars/Enums.h"

class AudioClip;
class Boost;
class Image;
class Material;
class MomentPosterItem;
class MomentPosterTileScript_R57;
class Sprite;
class Text;

// One line of a list of boosts: an icon, what it does, and the stars of whoever brings it.
class BattleSuperstarInfoBoostTileController : public Component {
    COMPONENT(BattleSuperstarInfoBoostTileController, Component)
public:
    // Without a sprite, the path is that of an on-demand picture.
    void Populate(const Ptr<Sprite>& icon, const std::string& iconPath, const std::string& text, int rarity = 0,
        WrestlerTier tier = WrestlerTier::Gold, bool shouldDisable = false, int talent = 0, bool isMomentPosterBoost = false,
        const Ptr<MomentPosterItem>& item = nullptr);
    void Populate(const Boost& boost);
    void PopulateTrainer(const Boost& boost, int index); // every second row of a list has a ground; -1: this one has none
    void SetBuffCap(bool isCap);
    void SetGrayScaleThisTile();
    void SetNormalThisTile();
    void OnTileClick(); // tells of the cap that it has reached

    bool isCap = false;
    std::string capDes;

    // Parts of the template
    Ref<Text> BoostText, TalentBoostText, txtNewRarityStar;
    Ref<Image> BoostIcon, newRarityStar;
    Ref<SceneObject> StarsGridObject, ObjTaletBoost, m_TrainerBG, buffCapRoot, iconBoost, iconPosterMoment;
    List<Ref<Image>> RarityStars;
    Ref<MomentPosterTileScript_R57> momentPosterTileScript;
    Ptr<AudioClip> OnButtonClick;

private:
    void ShowStars(int rarity, WrestlerTier tier);
    void SetLook(const Color& text, const Color& outline, const Ptr<Material>& material);
};
