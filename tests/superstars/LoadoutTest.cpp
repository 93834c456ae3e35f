#include "app/home/BottomMenuController.h"
#include "app/profile/GameStateData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "campaign/ChapterData.h"
#include "engine/input/Input.h"
#include "engine/scene/Find.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Template.h"
#include "engine/scene/Transform.h"
#include "engine/system/App.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Text.h"
#include "store/offers/ActiveOfferInfo.h"
#include "store/offers/OffersData.h"
#include "store/screen/ContextualUpsellPopupController_R45.h"
#include "superstars/hub/StatsPanelController.h"
#include "superstars/mentors/ChangeMentorScreen_R49.h"
#include "superstars/mentors/EquipMentorController_R49.h"
#include "superstars/mentors/MentorCollectionController_R49.h"
#include "superstars/model/AbilityItem.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/moves/MoveInfoTileScript.h"
#include "superstars/moves/MoveTileCell.h"
#include "superstars/rows/SkinBoostsData.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/shards/ShardsSeekingController_R56.h"
#include "superstars/skins/RosterSkinSelectController.h"
#include "superstars/skins/RosterSkinSelectTileScript.h"
#include "superstars/skins/SkinUpsellController.h"
#include "superstars/tiles/WrestlerTileScript.h"
#include "superstars/trainers/RosterSuperstarTrainerTileController.h"
#include "superstars/trainers/TrainerMoveTileController.h"
#include "tests/app/HomeFixture.h"
#include "tests/support/ScreenTest.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/popups/UIToolTipController.h"
#include "ui/stack/UIManager.h"
#include "ui/stack/UITabScreen.h"
#include "ui/stack/UITemplates.h"

// What a superstar carries into battle: moves, trainers, mentors, skins.
class LoadoutTest : public HomeFixture {
public:
    static Ptr<WrestlerItem> Superstar(int place) { return PlayerInfoScript::Resources().Wrestlers[size_t(place)]; }
    void Open(const std::string& shortName, ScreenInfo info)
    {
        UIManager::Instance()->QueuePush(shortName, New<ScreenInfo>(std::move(info)));
        Settle();
        EXPECT_EQ(TopScreen(), shortName);
        BottomMenuController::Instance()->HideBottomMenuButtons();
        Seconds(1);
    }
    // A page of the superstar's hub, without the hub.
    Ref<UITabScreen> OpenPage(const std::string& shortName, const Ptr<WrestlerItem>& wrestler)
    {
        const Ref<SceneObject> ground = Instantiate(Template::Load("Kit/Page"));
        ground->GetComponent<CanvasGroup>()->SetAlpha(1);
        ground->GetComponent<Canvas>()->SetSortingOrder(5);
        const Ref<UITabScreen> page =
            Instantiate(UITemplates::GetPrefab(shortName), FindBelow(*ground, "Body"))->GetComponent<UITabScreen>();
        page->Setup();
        page->Populate(New<ScreenInfo>(ScreenInfo{{"wrestler", wrestler}}));
        page->Intro();
        Settle();
        return page;
    }
};

TEST_F(LoadoutTest, Looks)
{
    Tap("/BottomMenuController/Bar/Tabs/Roster");
    const Ptr<WrestlerItem> wrestler = Superstar(0);
    Ref<UITabScreen> page = OpenPage("frontEnd_roster_move_default", wrestler);
    Picture("moves");
    DestroyNow(page->GetObject().GetParent()->GetParent()->GetParent());
    page = OpenPage("frontEnd_ss_trainers", wrestler);
    Picture("trainers");
    page->GetComponentBelow<RosterSuperstarTrainerTileController>()->OnClick();
    Settle();
    Picture("candidates");
    GoBack();
    DestroyNow(page->GetObject().GetParent()->GetParent()->GetParent());

    const auto cell = New<MoveTileCell>();
    cell->wrestler = wrestler;
    cell->ability = wrestler->AbilitySet[0];
    Open("frontEnd_roster_move_upgrade", {{"moveTile", cell}});
    Picture("upgrade");
    Open("frontEnd_roster_move_equip", {{"wrestler", wrestler}, {"ability", wrestler->InnateCards[2]}});
    Picture("place");
}

TEST_F(LoadoutTest, MentorsLook)
{
    MentorCollectionController_R49::ShowMentorCollection(nullptr);
    Settle();
    BottomMenuController::Instance()->HideBottomMenuButtons();
    Picture("mentors");
    Press("CollectionTab");
    Press("StatsTab");
    Picture("stats");
    GoBack();
    EquipMentorController_R49::ShowEquipMentor(Superstar(0), true, nullptr);
    Settle();
    Picture("equip");
    GoBack();
    Open("fe_change_mentor_screen_r49", {{"wrestlers", List<Ptr<WrestlerItem>>{Superstar(0), Superstar(1)}}});
    Picture("change");
    GoBack();
    Open("frontEnd_Entourage_Welcome_Mentor", {});
    Picture("welcome");
}

TEST_F(LoadoutTest, AMentorsButtonTellsWhatItWouldDo)
{
    const List<Ptr<WrestlerItem>>& roster = PlayerInfoScript::Resources().Wrestlers;
    const Ptr<WrestlerItem> star = roster.Find([](const auto& one) { return one->IsUnlockedMentorFeature(); });
    Ptr<ChapterData>& match = PlayerInfoScript::State().CurrentActiveQuestChapter; // one in which mentors help
    for (const Ptr<ChapterData>& chapter : ChapterDataManager::Instance().GetDatabase())
        if (chapter->IsTicketedEventR46()) match = chapter;
    Open("fe_change_mentor_screen_r49", {{"wrestlers", List<Ptr<WrestlerItem>>{star}}});
    const auto& screen = UIManager::Instance()->GetScreen<ChangeMentorScreen_R49>();
    EXPECT_EQ(screen->m_ButtonSetImg->GetSprite(), screen->m_GreyBackgroundSprite);
    Tap("frontEnd_mentor_collection_row_r49/1");
    EXPECT_EQ(screen->m_ButtonSetImg->GetSprite(), screen->m_BlueBackgroundSprite);
    const int64_t coins = PlayerInfoScript::Resources().SoftCurrency();
    PlayerInfoScript::Resources().SetCurrency("SoftCurrency", 0);
    Tap("frontEnd_mentor_collection_row_r49/2");
    Picture("mentor-dear");
    EXPECT_EQ(screen->m_ButtonSetImg->GetSprite(), screen->m_GreyBackgroundSprite) << "he costs what nobody has";
    PlayerInfoScript::Resources().SetCurrency("SoftCurrency", coins);
    match = nullptr;
}

TEST_F(LoadoutTest, SkinsLook)
{
    Tap("/BottomMenuController/Bar/Tabs/Roster");
    const Ptr<WrestlerItem> wrestler = Superstar(0);
    Open("frontEnd_roster_skin_select", {{"wrestler", wrestler}});
    Seconds(3);
    Picture("skins");
    UIManager::Instance()->GetScreen<RosterSkinSelectController>()->SkinTiles()[2]->OnClickUnlock();
    Settle();
    Picture("buy");
    SkinUpsellController::ShowUpsell(60, false);
    Settle();
    Picture("cloth");
    UIManager::Instance()->QueuePush(
        "frontEnd_skin_unlock_presentation", New<ScreenInfo>(ScreenInfo{{"skinIDs", List<std::string>{"Suit_101"}}, {"isAuto", true}}));
    Seconds(1.5);
    Picture("new");
}

TEST_F(LoadoutTest, ShardsLook)
{
    const Ptr<WrestlerItem> soup = PlayerInfoScript::Resources().GetWrestlerFromGroupId("SS_104");
    Open("shards_conversion_popup_r56", {{"SS_Key", soup}});
    Picture("swap");
    Press("Count/Plus");
    Press("Count/Max");
    Picture("swapped");
    Tap("FindTab");
    Picture("find");
    GoBack();
    EXPECT_TRUE(SimplePopupController::Instance()->IsActive()) << "nothing asks about the picks";
    SimplePopupController::Instance()->OnClickYes();
    Settle();
    Open("frontEnd_shard_convert_tutorial_popup_r56", {{"SS_Key", soup}});
    Picture("how");
    for (const char* button : {"Buttons/Next", "Buttons/Next", "Buttons/Go"}) Tap(button);
    EXPECT_EQ(TopScreen(), "shards_conversion_popup_r56");
    GoBack();
    Open("frontEnd_shard_welcome_prompt", {});
    Picture("shards");
    GoBack();
    Settle();
    EXPECT_EQ(TopScreen(), "frontEnd_roster_default") << "the prompt stands before the roster";
}

TEST_F(LoadoutTest, OffersBesideTheShardsAreReportedAsTheyAreScrolledTo)
{
    Open("shards_conversion_popup_r56", {{"SS_Key", PlayerInfoScript::Resources().GetWrestlerFromGroupId("SS_104")}});
    Tap("FindTab");
    using Offers = ContextualUpsellPopupController_R45;
    const Ref<ShardsSeekingController_R56> panel = UIManager::Instance()->TopScreen()->GetComponentBelow<ShardsSeekingController_R56>();
    const ScreenInfo info{{Offers::PR_CURRENCY, std::string("HardCurrency")}, {Offers::OPEN_POPUP_KEY, panel}}; // there are many of those
    panel->StartRoutine(panel->contextualUpsell->PushRoutine(New<ScreenInfo>(info)));
    MultiViewScrollerController& rows = *panel->contextualUpsell->mOffersScrollerController;
    ASSERT_TRUE(Until([&] { return rows.GetData().size() > 2; }, 60));
    rows.myScroller->JumpTo(1);
    const Ptr<OffersData> second = As<ContextualUpsellData>(rows.GetData()[1])->offerInfo->offerData;
    EXPECT_FALSE(panel->ShouldSendAnalyticsForThisOffer(second->ID)) << "it has not been";
}

TEST_F(LoadoutTest, APortraitIsPartOfTheRowThatIsTapped)
{
    WaitForLeague();
    Open("frontEnd_roster_ss", {{"wrestler", Superstar(0)}});
    Tap("Tabs/Trainers");
    Tap("Signed/Head/Info");
    EXPECT_TRUE(IsShown("Boosts/Panel"));
    Picture("boosts");
    Tap("Boosts/Panel/Close");
    EXPECT_FALSE(IsShown("Boosts/Panel"));
    const auto tapPortrait = [&](const Ref<SceneObject>& parent) {
        const Vector2 place = PlaceOf(parent->GetComponentBelow<WrestlerTileScript>()->GetObject()).Center();
        Input::TouchDown(0, place);
        Frames(2);
        Input::TouchUp(0, place);
        Settle();
    };
    const Ref<UIScreen> hub = UIManager::Instance()->TopScreen();
    for (const bool isCalledOff : {true, false}) {
        hub->GetComponentBelow<RosterSuperstarTrainerTileController>()->OnClick();
        Settle();
        EXPECT_EQ(TopScreen(), "frontEnd_ss_trainers_select");
        if (isCalledOff) Tap("Head/Close");
    }
    tapPortrait(&UIManager::Instance()->TopScreen()->GetObject());
    EXPECT_EQ(TopScreen(), "frontEnd_roster_ss");
    const auto place = hub->GetComponentBelow<RosterSuperstarTrainerTileController>();
    EXPECT_TRUE(place->selectedTrainer());
    Seconds(2);
    const Ref<TrainerMoveTileController> move = hub->GetComponentBelow<TrainerMoveTileController>();
    EXPECT_EQ(move->ChangeText->GetText(), "+") << "what he would change is told once the page is seen again";
    EXPECT_LT(move->GetComponentAbove<ScrollView>()->GetVerticalPosition(), 1) << "and comes into sight";
    tapPortrait(&place->GetObject());
    EXPECT_EQ(SimplePopupController::Instance()->NewContext_Root->GetObject().ChildCount(), 3) << "no menu opens";
}

TEST_F(LoadoutTest, AMentorOfTheCollectionLeadsToHisPage)
{
    MentorCollectionController_R49::ShowMentorCollection(nullptr);
    Settle();
    Tap("Container/frontEnd_mentor_collection_row_r49/1");
    EXPECT_TRUE(Reaches("frontEnd_roster_ss"));
    Settle();
    Picture("mentor");
    GoBack();
    EXPECT_EQ(TopScreen(), "frontEnd_mentor_collection_r49");
}

TEST_F(LoadoutTest, TheWardrobeStandsBesideTheSuperstar)
{
    WaitForLeague();
    Tap("Tabs/Roster");
    for (const Ref<WrestlerTileScript>& tile : UIManager::Instance()->TopScreen()->GetComponentsBelow<WrestlerTileScript>())
        if (tile->Wrestler && tile->Wrestler->IsPlayerOwned) {
            tile->OnClickPortrait();
            break;
        }
    Settle();
    Tap("Sides/Skin/Ball");
    EXPECT_EQ(TopScreen(), "frontEnd_roster_skin_select");
    Press("Body/Look/Ball"); // only the superstar
    EXPECT_FALSE(IsShown("Looks/Row"));
    UIManager::Instance()->TopScreen()->Back();
    EXPECT_TRUE(Until([&] { return IsShown("Looks/Row"); }));
    GoBack();
    EXPECT_EQ(TopScreen(), "frontEnd_roster_ss");

    const auto isInfoSeen = [] { return FindObject("Body/Info")->GetComponent<CanvasGroup>()->GetAlpha() == 1; };
    Tap("Sides/Look/Ball");
    EXPECT_FALSE(isInfoSeen()) << "he does not stand alone";
    Tap("Body/Alone");
    EXPECT_TRUE(isInfoSeen());
}

TEST_F(LoadoutTest, OutfitsThatOnlyLookGoodSaySo)
{
    List<Ptr<SkinBoostsData>>& bonuses = SkinBoostsDataManager::Instance().GetDatabase();
    const List<Ptr<SkinBoostsData>> kept = std::exchange(bonuses, {});
    Open("frontEnd_roster_skin_select", {{"wrestler", Superstar(0)}});
    Tap("More/Bonus/None");
    EXPECT_TRUE(UIToolTipController::Instance()->IsActive());
    bonuses = kept;
}

TEST_F(LoadoutTest, ARefusedOutfitIsTakenOffAgain)
{
    const Ptr<WrestlerItem> wrestler = PlayerInfoScript::Resources().GetWrestlerFromGroupId("SS_101");
    Open("frontEnd_roster_skin_select", {{"wrestler", wrestler}});
    const auto& looks = UIManager::Instance()->GetScreen<RosterSkinSelectController>()->SkinTiles();
    ASSERT_TRUE(looks[0]->isSelected());
    server.Answer("lk_skins/set_skin/", "[3500, -1]");
    looks[1]->OnClick();
    EXPECT_TRUE(looks[1]->isSelected());
    Settle();
    EXPECT_TRUE(looks[0]->isSelected());
    EXPECT_EQ(wrestler->EquipedSkinVisual, looks[0]->SkinVisual());
}

TEST_F(LoadoutTest, AMoveThatHasItsPlaceLeadsBackToTheSuperstar)
{
    WaitForLeague();
    const Ptr<WrestlerItem> soup = PlayerInfoScript::Resources().GetWrestlerFromGroupId("SS_104");
    App::SetSize(540, 1600); // so that the whole list is there
    Open("frontEnd_roster_ss", {{"wrestler", soup}});
    Tap("Tabs/Moves");
    const auto tap = [&](size_t row) {
        UIManager::Instance()->TopScreen()->GetComponentsBelow<MoveInfoTileScript>()[row]->OnButtonClick();
        Settle();
    };
    tap(4); // below his places, of which one is free
    EXPECT_EQ(TopScreen(), "frontEnd_roster_move_upgrade");
    Tap("Buttons/Equip");
    tap(1); // below the move itself
    EXPECT_EQ(TopScreen(), "frontEnd_roster_ss");
    EXPECT_EQ(soup->AbilitySet[0]->GetID(), "PaperCut");
}

TEST_F(LoadoutTest, APanelFollowsTheChosenSuperstar)
{
    const Ref<SceneObject> ground = Instantiate(Template::Load("Kit/Page"));
    const auto panel = Instantiate(Template::Load("Prefabs/Hub/StatsPanel"), ground)->GetComponent<StatsPanelController>();
    for (const Ptr<WrestlerItem>& chosen : {Superstar(0), Superstar(1)}) {
        PlayerInfoScript::Resources().SetCurrentWrestler(chosen);
        panel->PopulateWrestlerStats();
        Frames(3);
        EXPECT_TRUE(
            ground->GetComponentsBelow<Text>().Any([&](const Ref<Text>& label) { return label->GetText() == chosen->Form->Name(); }));
    }
}
