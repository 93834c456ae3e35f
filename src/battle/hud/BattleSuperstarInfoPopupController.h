#pragma once
#include "app/profile/FeatureGating.h"
#include "battle/hud/SuperstarFigures.h"
#include "engine/core/List.h"
#include "engine/scene/Component.h"

#include <optional>

class AudioClip;
class BeltItem_R39;
class Boost;
class BoostItem;
class BossAttributeData;
class FlagData;
class FlagManager;
class Image;
class RuneItem_R39;
class RuneTileScript_R39;
class ScreenInfo;
class Text;
class UITweenController;

// One of the three moves of a superstar.
struct SuperstarInfoMove {
    RECORD(SuperstarInfoMove)
    void Show(const Ptr<AbilityItem>& move) const; // none: the place is hidden

    Ref<SceneObject> root;
    Ref<Image> frame, charge; // in its colour; how full it starts
    Ref<Text> name, level;
};

// What the gems of one colour do for it, and against it.
struct SuperstarInfoColor {
    RECORD(SuperstarInfoColor)
    Ref<Image> gem;
    Ref<Text> damage, gemDefense, gemDefenseFlat, moveDefense, moveDefenseFlat;
};

// All about one superstar: over its portrait in a battle, and over its slot before one. Each popup shows one superstar, once.
//
//     const auto info = UITemplates::CreateInstance<BattleSuperstarInfoPopupController>(parent, "battle_superstar_info", true);
//     info->Show(wrestler, /*isOpponent=*/true);
class BattleSuperstarInfoPopupController : public Component {
    COMPONENT(BattleSuperstarInfoPopupController, Component)
public:
    void Show(const Ptr<WrestlerItem>& wrestler, bool isOpponent);
    void HideAndDestroy();
    void HeroPortraitCloseInfo(); // the popup's own button: the portrait below it has one to put away

    // Bubbles with the details
    void OnClickBioInfo();
    void OnClickToolTipGem();
    void OnClickToolTipGemDefense();
    void OnClickToolTipMoveDefense();
    void OnClickToolTipTrainer();
    void OnClickPerkToolTip();
    void OnClickRuneToolTip(const Ref<RuneTileScript_R39>& tile);

    // Whether the player has come to belts, and to flags; never for a superstar of somebody else.
    bool IsActiveMedalObj() const { return IsUnlocked(FeatureGating::Titles); }
    bool IsActivePerksObj() const { return IsUnlocked(FeatureGating::Perks); }

    void OnFrame() override;

    bool IsUsedInInvasion = false; // boosts count for nothing there

    Ptr<WrestlerItem> Wrestler;
    bool isOpp = false;
    List<Ptr<Boost>> ActiveBoosts, ActiveBoostsTrainer;
    List<Ptr<FlagData>> boost_list;
    List<Ptr<BoostItem>> boost_list_Dec;
    BuffList listEfMove;
    List<Ptr<RuneItem_R39>> runeList; // of a feud's foe

    // Parts of the template
    Ref<UITweenController> ShowTweens, HideTweens;
    Ptr<AudioClip> ShowSound, HideSound, clickSound;
    Ref<Text> SuperstarNameLabel, HealthValue;
    Ref<Image> HealthBar;
    List<SuperstarInfoMove> moves;
    List<SuperstarInfoColor> colors; // in the order of SuperstarFigures::kColors
    Ref<Text> CritGemValue, CritMoveValue, CritDMGGemValue, CritDMGMoveValue, DodgeGemValue, DodgeMoveValue;
    Ref<Text> TxtCountEffet, TxtCoutDFEffet, TxtCoutDEffet; // how many effects there are; those that defend; those that hurt
    Ref<SceneObject> BoostScrollableList, boostTrainerList, BoostPerksList, boostBuffRuneList, boostBeltRuneList;
    Ref<SceneObject> NoBoostsObject, NoActiveTrainer, NoAcitvePerk, NoActiveBeltRune, ObjFlagBG, ObjmedalsBG;
    Ref<SceneObject> BoostTileObject, StatScalingTileObject, flagTemplate, BoostTileRuneObj, BoostTileBeltObj;
    Ref<SceneObject> bioInfoTarget, GemsDamageInfoTarget, GemsDefenseInfoTarget, MoveDefenseInfoTarget, TrainerInfoTarget, PerkInfoTarget;
    Ref<SceneObject> movesToolTipTemplate, PerkToolTipTemplate, RuneToolTipTemplate, TrainerToolTipTemplate, GemdamageToolTipTemplate,
        GemDefenseToolTipTemplate, MoveDefenseToolTipTemplate;

private:
    void ShowHealth();
    void ShowMoves();
    void ShowFigures();
    void ShowToolTip(const Ref<SceneObject>& target, const Ref<SceneObject>& bubble, const Ptr<ScreenInfo>& info);

    // ---- SuperstarInfoLists: boosts, trainers, flags, belt and runes
    void CollectBuffs();
    void AddBuff(const Ptr<BuffData>& buff);
    void UpdateActiveBoosts();
    List<Ptr<Boost>> GetBoostsForWrestler() const;
    void Updateflag();
    void TakeFlagsOf(const Ptr<FlagManager>& flags);
    void UpdateBoostList();
    void PopulateAttribute(const BossAttributeData& attribute, const Ref<SceneObject>& list);
    void UpdateListTrainer();
    void UpdateTrainer();
    void UpdatePerks();
    void UpdateBeltAndRune();
    void ShowRuneSets(const Ptr<BeltItem_R39>& belt);
    void AddRune(const Ptr<RuneItem_R39>& rune);
    void ShowCounts();
    bool IsUnlocked(FeatureGating feature) const;

    std::optional<SuperstarFigures> m_figures;
    List<Ptr<BossAttributeData>> m_attributes; // in which a foe is stronger than its row
    int m_defences = 0, m_attacks = 0;         // among the boosts
};
