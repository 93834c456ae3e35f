// WrestlerIntroController: both members of a tag team enter together.
#include "app/assets/LowEndManager.h"
#include "app/assets/ZQXResourceManager.h"
#include "app/profile/GameStateData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/fight/AnimationPackages.h"
#include "battle/fight/FemaleAnimData.h"
#include "battle/fight/IntroPanelController.h"
#include "battle/fight/WrestlerAnimOffset.h"
#include "battle/fight/WrestlerFightController_R50.h"
#include "battle/fight/WrestlerIntroController.h"
#include "battle/rules/PlayerState.h"
#include "battle/session/LKGame_R50.h"
#include "campaign/QuestData.h"
#include "engine/assets/Resources.h"
#include "engine/core/Guard.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "engine/render/Camera.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Transform.h"
#include "superstars/figures/FighterFigure.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/EraAndStableData.h"
#include "superstars/rows/SkinVisualData.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/TagIntroData.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/stage/RosterAnimHolder.h"

static std::string GroupOf(const List<Ptr<PlayerState>>& team, size_t member)
{
    const Ptr<PlayerState> player = member < team.size() ? team[member] : nullptr;
    return player && player->Wrestler ? std::string(player->Wrestler->Form->GroupID()) : std::string();
}

void WrestlerIntroController::SetupRandomTagLists()
{
    TagIntroList.clear();
    for (const Ptr<TagIntroData>& row : TagIntroDataManager::Instance().GetDatabase())
        if (!row->Exclusive) TagIntroList.Add(row);
}

void WrestlerIntroController::InitTag()
{
    SetupRandomTagLists();
    ResetWrestlerUnits();
    const Ptr<QuestData>& quest = PlayerInfoScript::State().CurrentActiveQuest;
    const Ref<LKGame_R50>& game = LKGame_R50::Instance();
    if (!quest || quest->MatchType() != SpecialMatchType::TagTeam || !game) return;
    for (int place : {0, 1}) {
        const List<Ptr<PlayerState>>& team = place == 0 ? game->UserPlayers : game->OpponentPlayers;
        if (place >= IntroWrestlerUnits.Count() || team.Count() < 2) continue;
        IntroWrestlerUnits[size_t(place)].Wrestler = team[0];
        IntroWrestlerUnits[size_t(place)].TagPartner = team[1];
        Guarded("a team's entrance", [&] { InitTagUnits(team, place); });
    }
}

// ---- Building

// Her clothes move by themselves: she enters as her plain model.
static bool IsFemaleWithClothes(const std::string& group)
{
    return FemaleAnimDataManager::Instance().GetFemaleWithClothes().Contains(group);
}

void WrestlerIntroController::InitTagUnits(const List<Ptr<PlayerState>>& team, int place)
{
    IntroWrestlerUnit& unit = IntroWrestlerUnits[size_t(place)];
    const int layer = unit.WrestlerSpawnPoint->GetObject().GetLayer();
    for (int member : {0, 1}) {
        const WrestlerItem& wrestler = *team[size_t(member)]->Wrestler;
        const bool hasClothes = IsFemaleWithClothes(GroupOf(team, size_t(member)));
        const Ptr<SkinVisualData>& skin = wrestler.EquipedSkinVisual;
        const Ptr<TemplateAsset> loaded = As<TemplateAsset>(ZQXResourceManager::LoadResource(skin ? skin->characterAssetBundle() : nullptr,
            "Characters/" + (hasClothes ? wrestler.Template() : wrestler.EntranceTemplate()), AssetBundleType::OnDemandBundle));
        const Ref<SceneObject> model = Instantiate(loaded->GetRoot(), &unit.WrestlerSpawnPoint->GetObject());
        LowEndManager::FixShadersInWrestler(model);
        if (const Ref<FighterFigure> figure = model->GetComponent<FighterFigure>()) figure->SetLook(FighterLook::Of(wrestler));

        // The larger one stands behind.
        const BodyGroup size = BodyGroup(wrestler.Form->Group());
        const float side = member == 0 ? 1.0f : -1.0f;
        Transform& transform = model->GetTransform();
        if (size == BodyGroup::Large) {
            transform.SetLocalScale(LargeScaleSize);
            transform.SetLocalPosition({-0.07f * side, 0, -0.2f});
            if (unit.CamAlignNodeAnimator && LargeCameraOffset != Vector3()) {
                Transform& rig = unit.CamAlignNodeAnimator->GetTransform();
                rig.SetLocalPosition(rig.GetLocalPosition() + Vector3(place == 1 ? -LargeCameraOffset.x : LargeCameraOffset.x,
                                                                  LargeCameraOffset.y, LargeCameraOffset.z));
            }
        } else if (size == BodyGroup::Small) {
            transform.SetLocalScale(SmallScaleSize);
            transform.SetLocalPosition({0.07f * side, 0, 0.2f});
        }
        for (const Ref<SceneObject>& part : FindNamesBelow(*model, "")) part->SetLayer(layer);
        const Ref<Animator> animator = model->GetComponent<Animator>();
        const Ref<RosterAnimHolder>& holder = RosterAnimHolder::Instance();
        if (animator && holder && holder->RosterOverrideController && !wrestler.IntroWrestlerAnimator().empty()) {
            const Ptr<AnimatorController> controller = holder->RosterOverrideController->Copy();
            holder->LoadRosterPackageFromResource(controller, wrestler);
            animator->SetController(controller);
        }
        if (const Ref<FemaleWrestlerAnimOffset> offset = model->GetComponent<FemaleWrestlerAnimOffset>())
            offset->shouldUpdateOffsetPosition = false;
        else if (wrestler.Form->SSGroup() && wrestler.Form->SSGroup()->Gender() == GenderType::Male &&
                 !model->GetComponent<WrestlerAnimOffset>())
            model->AddComponent<WrestlerAnimOffset>();
        WrestlerFightController_R50::HideChildObject(&transform, "Prop", "Puppet", true);
        (member == 0 ? unit.WrestlerObj : unit.TagPartnerObj) = model;
    }

    const Ptr<TagIntroData> intro = LoadTagIntroAnimations(team, place);
    unit.IntroPropObj = PlaceProp(unit, intro && !intro->IntroProp.empty() ? intro->IntroProp : "Stage_Intro");
    if (!unit.IntroPropObj) return;
    for (const Ref<SceneObject>& part : FindNamesBelow(*unit.IntroPropObj, "")) part->SetLayer(layer);
    if (!intro || intro->IntroPropAnimator.empty()) return;
    unit.RingAnim = unit.IntroPropObj->GetComponent<Animator>();
    const Ptr<AnimatorController> controller = Resources::Load<AnimatorController>("Animators/Rosters/" + intro->IntroPropAnimator);
    if (unit.RingAnim && controller) unit.RingAnim->SetController(controller);
}

// ---- Which entrance

Ptr<TagIntroData> WrestlerIntroController::FindExlusiveTagIntro(const List<Ptr<PlayerState>>& team, bool mustMatch, int position)
{
    const std::string a = GroupOf(team, 0), b = GroupOf(team, 1);
    Ptr<TagIntroData> found;
    for (const Ptr<TagIntroData>& row : TagIntroDataManager::Instance().GetDatabase()) {
        if (!row->Exclusive) continue;
        if (!row->Single && row->WrestlerA_GroupID == a && row->WrestlerB_GroupID == b) {
            const Ref<IntroPanelController> panel = IntroPanelController::Current();
            const Ref<LKGame_R50>& game = LKGame_R50::Instance();
            if (panel) panel->SetupSpecialNamePlates(row->SpecialName, game && game->UserPlayers == team ? 0 : 1);
            return row;
        }
        if (mustMatch) continue;
        const std::string& own = position == 0 ? a : b;
        const bool isAlone = row->WrestlerA_GroupID == own && row->WrestlerB_GroupID.empty();
        const bool isSecond = row->WrestlerA_GroupID.empty() && row->WrestlerB_GroupID == own;
        if (position == 0 ? isAlone : row->Single ? isAlone : isSecond) found = row;
    }
    return found;
}

// `classId`: in upper case. Empty for unknown ones.
static std::string GetClassTagIntroPrefab(const std::string& classId)
{
    static constexpr std::pair<std::string_view, std::string_view> kClasses[] = {{"BLUE", "Acrobats"}, {"GREEN", "Technicians"},
        {"RED", "Powerhouses"}, {"YELLOW", "Showboats"}, {"BLACK", "Strikers"}, {"PURPLE", "Tricksters"}};
    for (const auto& [color, word] : kClasses)
        if (classId.find(color) != classId.npos) return "TagIntro_Gen_" + std::string(word);
    return {};
}

static std::string GetClassTagIntro(const List<Ptr<PlayerState>>& team, size_t member)
{
    const Ptr<EraAndStableData> row = team[member]->Wrestler->GetClassData();
    return row ? GetClassTagIntroPrefab(ToUpper(row->ID)) : std::string();
}

Ptr<TagIntroData> WrestlerIntroController::LoadTagIntroAnimations(const List<Ptr<PlayerState>>& team, int place)
{
    if (const Ptr<TagIntroData> pair = FindExlusiveTagIntro(team, /*mustMatch*/ true, 0)) {
        LoadTagIntroPrefab(pair->TemplateFileName, pair->TemplateFileName, place);
        if (pair->TemplateFileName.find("P1") == std::string::npos && pair->TemplateFileName.find("P2") == std::string::npos) return pair;
        const IntroWrestlerUnit& unit = IntroWrestlerUnits[size_t(place)];
        for (const Ref<SceneObject>& model : {unit.WrestlerObj, unit.TagPartnerObj}) model->GetTransform().SetLocalPosition({});
        return pair;
    }
    const Ptr<TagIntroData> first = FindExlusiveTagIntro(team, false, 0), second = FindExlusiveTagIntro(team, false, 1);
    LoadTagIntroPrefab(
        first ? first->TemplateFileName : GetClassTagIntro(team, 0), second ? second->TemplateFileName : GetClassTagIntro(team, 1), place);
    return first ? first : second;
}

void WrestlerIntroController::LoadTagIntroPrefab(const std::string& first, const std::string& second, int place)
{
    const Ref<SceneObject> sourceA = ZQXResourceManager::LoadTemplate("TagIntros/" + first);
    if (!sourceA) return LogWarning("There is no tag intro " + first);
    const Ref<SceneObject> sourceB = second == first ? nullptr : ZQXResourceManager::LoadTemplate("TagIntros/" + second);
    const Ref<SceneObject> a = Instantiate(sourceA, &GetObject()), b = sourceB ? Instantiate(sourceB, &GetObject()) : nullptr;
    const Ref<TagIntroAnimationPackage> package = a->GetComponent<TagIntroAnimationPackage>();
    if (package) LoadTagIntroPackage(*package, b ? b->GetComponent<TagIntroAnimationPackage>() : nullptr, place);
    DestroySoon(a);
    DestroySoon(b);
}

// Without a second package the first one serves both.
void WrestlerIntroController::LoadTagIntroPackage(const TagIntroAnimationPackage& a, const Ref<TagIntroAnimationPackage>& b, int place)
{
    const IntroWrestlerUnit& unit = IntroWrestlerUnits[size_t(place)];
    const std::string base = place == 1 ? "Intro_Tag_Dummy02" : "Intro_Tag_Dummy01";
    auto controllerOf = [](const Ref<SceneObject>& model) {
        const Ref<Animator> animator = model ? model->GetComponent<Animator>() : nullptr;
        return animator ? animator->GetController() : nullptr;
    };
    ClipsByName first{{base + "_A", a.TagIntro_A}};
    if (!b) first.Set(base + "_B", a.TagIntro_B);
    ReplaceClips(controllerOf(unit.WrestlerObj), first);
    ReplaceClips(controllerOf(unit.TagPartnerObj), b ? ClipsByName{{base + "_B", b->TagIntro_B}} : first);
    if (unit.CamAlignNodeAnimator)
        ReplaceClips(
            unit.CamAlignNodeAnimator->GetController(), {{"Intro_Tag_01_Cam", a.TagIntro_Cam}, {"Intro_Tag_02_Cam", a.TagIntro_Cam_P2}});
}

Ptr<TagIntroData> WrestlerIntroController::GetRandomTagIntro()
{
    if (TagIntroList.empty()) return nullptr;
    int place = Random::Below(TagIntroList.Count());
    if (place == last_random_index) place = (place + 1) % TagIntroList.Count();
    last_random_index = place;
    const Ptr<TagIntroData>& row = TagIntroList[size_t(place)];
    return row->TemplateFileName == "Default" ? nullptr : row;
}

// ---- Playing

int WrestlerIntroController::PlayWrestlerTagAnims(const List<Ptr<PlayerState>>& team, int tagTeam)
{
    IntroWrestlerUnit* unit = team.empty() ? nullptr : GetWrestlerUnit(team[0]);
    if (!unit) return 0;
    Show(*unit);
    if (unit->Cam && unit->CamAlignNodeAnimator) unit->CamAlignNodeAnimator->SetInt("Player_ID", tagTeam);
    const Ref<Animator> first = unit->WrestlerObj ? unit->WrestlerObj->GetComponent<Animator>() : nullptr;
    const Ref<Animator> second = unit->TagPartnerObj ? unit->TagPartnerObj->GetComponent<Animator>() : nullptr;
    if (!first || !second) return 0;
    const int variation = Random::Below(TagVariationCount);
    for (const auto& [animator, trigger] : {std::pair{first, "Tag_Intro_A"}, {second, "Tag_Intro_B"}}) {
        animator->SetTrigger(trigger);
        animator->SetInt("TagTeam", tagTeam);
        animator->SetInt("Tag_Intro_Var", variation);
    }
    for (const Ref<Animator>& animator : {unit->CamAlignNodeAnimator, unit->RingAnim})
        if (animator) animator->SetTrigger("Tag_Intro");
    return 1;
}
