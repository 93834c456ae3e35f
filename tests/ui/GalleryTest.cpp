// Shows each widget in the running game. With SCREENSHOTS=folder it leaves a picture of each there, to be looked at.
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/startup/ICWaitIndicator.h"
#include "app/startup/NewLoadingUI_R43.h"
#include "core/InputLock.h"
#include "engine/input/EventSystem.h"
#include "engine/input/Input.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Template.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/LayoutGroup.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "events/league/LaurelRewardEntry.h"
#include "factions/headquarters/FactionQoLBenefitData.h"
#include "items/posters/MomentPosterItem.h"
#include "items/posters/MomentPosterSlideBarController.h"
#include "items/posters/MomentPosterTileScript_R57.h"
#include "items/RewardEntry.h"
#include "items/tiles/RewardTileScript.h"
#include "items/tiles/TokenTileScript.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/PosterData.h"
#include "superstars/rows/SkinData.h"
#include "superstars/rows/SkinVisualData.h"
#include "superstars/rows/TokenData.h"
#include "superstars/tiles/PosterTileScript.h"
#include "superstars/tiles/SkinTileScript.h"
#include "superstars/tiles/WrestlerTileScript.h"
#include "tests/support/OneGame.h"
#include "tests/support/Picture.h"
#include "tests/support/ScreenTest.h"
#include "ui/lists/ScrollerController.h"
#include "ui/lists/TileDragHandler.h"
#include "ui/lists/TileDropTargetSlot.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/popups/ToastController.h"
#include "ui/popups/UIToolTipController.h"
#include "ui/popups/WarningPopup_R53.h"
#include "ui/stack/GenericTabButtonScript.h"
#include "ui/stack/UIManager.h"

// Drives the game's own popups or places widgets on a wall in front of its screens. Positions are
// in a screen 540 wide and 960 high, with y growing upwards.
class GalleryTest : public OneGame<> {
public:
    void TearDown() override
    {
        // The wall is the fixture's own, so it is removed here, and at once, before the game is
        // tidied up for the next test. A test that never asked for a wall passes an empty
        // reference.
        DestroyNow(m_wall);
        OneGame::TearDown();
    }
    void Picture(const std::string& name)
    {
        // Gives opening animations time to end, so that the picture shows the widget at rest.
        // Checks that follow a picture rely on this time too.
        game.Run(0.7);
        KeepPicture(name);
    }
    void PictureThenPress(const std::string& name, std::string_view button)
    {
        Picture(name);
        game.Press(button);
        game.Run(0.5);
    }
    SceneObject& Wall()
    {
        // Made at first use and then shared by the whole test. The high sorting order puts it in
        // front of the menus, and the ray caster lets the widgets on it receive touches.
        if (m_wall) return *m_wall;
        m_wall = &SceneObject::MakeUI("Wall");
        Canvas& canvas = m_wall->AddComponent<Canvas>();
        canvas.SetSortingLayer("UI Menus");
        canvas.SetSortingOrder(500);
        m_wall->AddComponent<CanvasRayCaster>();
        m_wall->AddComponent<Image>().SetColor(Color::FromBytes(0x10, 0x17, 0x28));
        return *m_wall;
    }
    // `middle`: seen from the middle of the parent.
    static SceneObject& Add(std::string_view path, SceneObject& parent, Vector2 middle, Vector2 size)
    {
        SceneObject& object = *Instantiate(Template::Load(path), &parent);
        RectTransform& rect = object.GetRectTransform();
        // Both anchors are at one point, so the size given below is the real size and does not
        // stretch with the parent.
        rect.SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
        rect.SetAnchoredPosition(middle);
        rect.SetSize(size);
        return object;
    }
    void DragAndHold(Vector2 from, Vector2 to)
    {
        // Touches during a lock or a screen change would be lost. If this wait fails, ASSERT
        // leaves only this helper, and no finger has been put down.
        ASSERT_TRUE(game.Until([] { return !InputLock::IsLocked() && UIManager::Instance()->IsIdle(); }));
        Input::TouchDown(0, from);
        // Moves in ten steps with a frame before each, so that the widgets see a drag and not one
        // leap. The finger stays down at the end; the caller has to lift it.
        for (int step = 1; step <= 10; ++step) {
            game.Frames(1);
            Input::TouchMove(0, Lerp(from, to, float(step) / 10));
        }
        game.Frames(1);
    }
    template <class T>
    T& AddTile(std::string_view path)
    {
        // Counted before the tile is added, so the first one gets place 0. Four tiles make a row:
        // place 5 is column 1 of row 1, at x = (1 - 1.5) * 132 = -66 and y = 380 - 180 = 200. The
        // call to Wall also makes sure that m_wall exists for the next line.
        const int place = Wall().ChildCount();
        const Ref<SceneObject> tile = Instantiate(Template::Load(path), m_wall);
        tile->GetRectTransform().SetAnchoredPosition({float(place % 4 - 1.5) * 132, 380 - float(place / 4) * 180});
        tile->GetTransform().SetLocalScale({0.8f, 0.8f, 1});
        return *tile->template GetComponent<T>();
    }
    static const List<Ptr<WrestlerItem>>& Superstars() { return PlayerInfoScript::Resources().Wrestlers; }
    const List<Ptr<MomentPosterItem>>& MomentPosters()
    {
        // Asks for the posters and lets a second pass for the reply; only then is the list read.
        PlayerInfoScript::Resources().GetMomentPosters();
        game.Run(1);
        return PlayerInfoScript::Resources().MomentPosters;
    }

private:
    Ref<SceneObject> m_wall;
};

TEST_F(GalleryTest, Popups)
{
    // One controller shows these popups in turn, so each is closed by a button or a call before
    // the next one opens.
    SimplePopupController& popup = *SimplePopupController::Instance();
    popup.ShowMessage("Welcome Back", "The crowd has missed you.");
    PictureThenPress("message", "Ok");
    popup.ShowPrompt("Sell It?", "You get 500 coins for this poster.", nullptr, nullptr, "Sell", "Keep",
        SimplePopupController::PopupPriority::Normal, true);
    PictureThenPress("prompt", "No");
    popup.ShowWarning("Careful", "This superstar is injured.", nullptr, nullptr, [](bool) {});
    PictureThenPress("warning", "Yes");
    popup.ShowInput("Your Name");
    // This text and the link are added to the input popup that is already open, so they come after
    // ShowInput.
    popup.ShowTosText("Others will see it.");
    popup.SetActiveNorveLink();
    PictureThenPress("input", "No");
    popup.ShowOptInNotiReward(nullptr);
    PictureThenPress("reward", "Collect");
    popup.ShowReconnectPopup("Connection Lost", "The match waits for you.", 45, true, nullptr);
    Picture("reconnect");
    // Closed by a direct call, since the picture before it pressed no button.
    popup.OnCloseReconnectPopup();

    const auto config = New<WarningPopupConfig>();
    config->title = "Leave the Match?";
    config->desc = "Your attack on the boss will not count.";
    config->spriteAlternative = WarningPopup_R53::IconSpriteType::FactionBoss;
    config->timeRemaining = 90;
    config->buttonLeftConfig = New<WarningPopupButtonConfig>(WarningPopupButtonConfig{.text = "Stay"});
    config->buttonRightConfig = New<WarningPopupButtonConfig>(WarningPopupButtonConfig{.text = "Leave"});
    config->buttonRightConfig->spriteAlternative = WarningPopup_R53::ButtonSpriteType::Red;
    // This popup is a screen of its own on the UI stack and receives its settings under the key
    // "config".
    UIManager::Instance()->QueuePush("warning_popup_r53", New<ScreenInfo>(ScreenInfo{{"config", config}}));
    PictureThenPress("countdown", "Buttons/Right");

    using Colour = SimplePopupController::NewButtonContext::ButtonColor;
    popup.ShowNotice({270, 700}, "Not before level 12", 1);
    popup.ShowNewContext(
        {270, 200}, {{"Profile", nullptr, Colour::Blue}, {"Promote", nullptr, Colour::Green}, {"Kick", nullptr, Colour::Red}});
    Picture("menu");
    popup.OnNewContextCloseClicked();
    game.Run(1);
    {
        // The indicator lasts as long as this object, so it goes away at the end of the block. The
        // second that follows lets it disappear before the last check.
        const ICWaitIndicator::Hold ring;
        game.Run(1);
        Picture("wait");
    }
    game.Run(1);
    // After all of these, no popup may be left open and no input lock left held, or the next test
    // could not press anything.
    EXPECT_FALSE(popup.IsActive() || InputLock::IsLocked());
}

TEST_F(GalleryTest, TheMenuOfTwo)
{
    SimplePopupController& popup = *SimplePopupController::Instance();
    std::string chosen;
    popup.ShowContext({270, 480}, "Profile", "Report", [&] { chosen += "profile"; }, [&] { chosen += "report"; }, false, true);
    PictureThenPress("menu-of-two", "Choice/First");
    // The same menu without a second callback; an empty one must be accepted.
    popup.ShowContext({270, 480}, "Profile", "Report", [&] { chosen += "profile"; }, nullptr);
    game.Run(0.5);
    // The menu is at height 480, so a tap at 800 falls beside it. Finger down and up are a frame
    // apart, so that both are noticed.
    Input::TouchDown(0, {270, 800});
    game.Frames(1);
    Input::TouchUp(0, {270, 800});
    game.Run(0.5);
    // Choices are appended, so choosing the first one again would have given "profileprofile".
    EXPECT_EQ(chosen, "profile") << "a tap beside it chooses nothing";
    EXPECT_FALSE(popup.ContextMenu->GetObject().IsActive() || InputLock::IsLocked());
}

TEST_F(GalleryTest, Toasts)
{
    using Item = ToastController::QueueItem;
    const Item toasts[] = {{.configName = "Informational", .simpleTextMessage = "Poster sold"},
        {.configName = "Actionable", .simpleTextMessage = "You have mail", .onClickDeepLinkUri = "larkspur://dat.Action.nudgeinbox"},
        {.configName = "ActionableWithCenterDesc", .simpleTextMessage = "Our terms have changed"},
        {.configName = "Progress", .simpleTextMessage = "Win ten matches", .playerCurrentProgress = 7, .progressRequirement = 10}};
    ToastController& controller = *ToastController::Instance();
    for (const Item& toast : toasts) {
        controller.Show(New<Item>(toast));
        game.Run(0.8);
        // Together with the wait above, 1.5 s have passed by the time the text is checked, and the
        // toast must still be there.
        Picture("toast-" + toast.configName);
        EXPECT_EQ(controller.description->GetText(), toast.simpleTextMessage);
        // The next toast is shown only when this one has gone, so each picture has one toast.
        EXPECT_TRUE(game.Until([&] { return !controller.IsShowing(); }, 20));
    }
}

TEST_F(GalleryTest, Tooltips)
{
    UIToolTipController& tooltip = *UIToolTipController::Instance();
    const Ref<SceneObject> target = &SceneObject::Make("Target");
    const Vector3 place{270, 400};
    target->GetTransform().SetPosition(place);
    // Takes the picture first, which gives the bubble time to be laid out. It must then hold the
    // expected number of tiles, lie wholly on the screen and stand above the point it belongs to.
    const auto expect = [&](const std::string& name, std::string_view container, int tiles) {
        Picture("tooltip-" + name);
        EXPECT_EQ(FindObject(container)->ChildCount(), tiles) << name;
        const Rect bubble = PlaceOf(*FindObject("Bubble"));
        EXPECT_TRUE(bubble.x >= 0 && bubble.Right() <= 540 && bubble.y > place.y && bubble.Top() <= 960) << name;
    };

    tooltip.ShowScoreProgressInfo(target, {}, {150, 300, 480}, 30, "", false);
    expect("scores", "Bubble/Scores", 3);
    // The third score belongs to the third child, which must have 3 stars.
    EXPECT_EQ(FindBelow(FindObject("Bubble/Scores")->GetChild(2), "Stars")->ChildCount(), 3) << "filled, although the bubble was closed";
    tooltip.Show(target, {}, "Health packs bring an injured superstar back into the ring at once.");
    expect("text", "Bubble/Text", 0);
    // Two entries are repeated to fill six places; the tooltip must show repeated ones separately.
    const Ptr<RewardEntry> coins = New<RewardEntry>("SoftCurrency:500"), packs = New<RewardEntry>("HealthPack:3");
    tooltip.Show(target, {}, List<Ptr<RewardEntry>>{coins, packs, coins, packs, coins, packs});
    expect("rewards", "Bubble/Items", 6);
    tooltip.Show(target, {}, List<LaurelRewardEntry>{{"HardCurrency", 20}, {"HealthPack", 2}});
    expect("items", "Bubble/Items", 2);
    const auto benefit = New<FactionQoLBenefitData>(FactionQoLBenefitData{.BenefitValue = 0.25f, .Desc = "Healing {0}% cheaper"});
    // The two benefits and the reward share one container, which makes three tiles.
    tooltip.Show(target, {}, {benefit, benefit}, coins);
    expect("benefits", "Bubble/Items", 3);
    tooltip.Show(target, {}, "Linked", "These hit harder together.", {Superstars()[0], Superstars()[1]}, false);
    expect("superstars", "Bubble/Superstars", 2);

    const List<Ptr<MomentPosterItem>> posters = MomentPosters();
    const Ptr<MomentPosterItem> active = posters.Find([](const auto& poster) { return poster->State() == MomentPosterState::Active; });
    tooltip.Show(place, {}, WrestlerTileScript::MergeBoostDesc(active->BoostItem()), posters, Superstars()[0]);
    // All the posters are handed over, but only one of them is listed.
    expect("posters", "MomentPosters/List", 1);
    tooltip.Show(place, {}, "Next level", active, active->Level, 0);
    expect("boosts", "Boosts/List", 2);
    EXPECT_EQ(PlaceOf(*FindObject("Bubble/Boosts")).height, PlaceOf(*FindObject("Boosts/List")).height) << "nothing is empty or cut off";
    tooltip.Show(place, {}, "Next level", active, active->Level, 0);
    const Ref<SceneObject> boosts = FindObject("Boosts/List");
    // Two lines are there already, so adding 18 copies of the first makes 20. That is more than
    // the bubble can show, and the list must then be taller than its window.
    for (int line = 2; line < 20; ++line) Instantiate(&boosts->GetChild(0), boosts);
    expect("many-boosts", "Boosts/List", 20);
    EXPECT_LT(PlaceOf(*FindObject("Bubble/Boosts")).height, PlaceOf(*boosts).height) << "they are scrolled";

    tooltip.OnClickClose();
    game.Run(0.5);
    // Hidden objects are counted too, so lines and tiles that were only switched off would show up
    // here.
    EXPECT_TRUE(tooltip.GetComponentsBelow<Transform>(Inactive::Include).Count() < 25) << "nothing stays behind";
}

TEST_F(GalleryTest, Tiles)
{
    const auto addSuperstar = [&](WrestlerTileMode mode, const Ptr<WrestlerItem>& superstar) -> WrestlerTileScript& {
        WrestlerTileScript& tile = AddTile<WrestlerTileScript>("Prefabs/Tiles/Superstar");
        // The mode is set before Populate, so that the tile is filled for that mode.
        tile.TileMode = mode;
        tile.Populate(superstar);
        return tile;
    };
    const List<Ptr<WrestlerItem>> superstars = Superstars();
    using enum WrestlerTileMode;
    for (WrestlerTileMode mode : {RosterInventory, RosterInventoryNewSS, GetInLoot, OffensiveSS, EvolveTabActiveR57, LevelUpTabActiveR57})
        addSuperstar(mode, superstars[size_t(mode) % superstars.size()]);
    // No superstar gives an empty place, which must be drawn as well.
    addSuperstar(PreMatchSelect, nullptr);
    addSuperstar(PreMatchSelect, superstars[0]).SetLockStatus(true);
    superstars[1]->HPRemainPerc = 0.5f;
    superstars[1]->GetCurrentHP();
    addSuperstar(PreMatchSelect, superstars[1]).SetRemoveable(true);

    const Ptr<PosterData> poster = PosterDataManager::Instance().GetDatabase()[0];
    AddTile<PosterTileScript>("Prefabs/UI_All_Poster_Tile").Populate(poster);
    PosterTileScript& chosen = AddTile<PosterTileScript>("Prefabs/UI_All_Poster_Tile");
    chosen.Populate(PosterDataManager::Instance().GetDatabase().back());
    chosen.Select();
    AddTile<TokenTileScript>("Prefabs/UI_All_Token_Tile").Populate(TokenDataManager::Instance().GetDatabase()[0], 12);
    AddTile<SkinTileScript>("Prefabs/UI_All_Skin_Tile").Populate(std::string_view(SkinDataManager::Instance().GetDatabase()[0]->ID));
    AddTile<RewardTileScript>("Prefabs/Tiles/Reward").Populate(New<RewardEntry>("SoftCurrency:2500"));
    AddTile<RewardTileScript>("Prefabs/Tiles/Reward").Populate(New<RewardEntry>(poster->ID, 1));

    for (const Ptr<MomentPosterItem>& moment : MomentPosters()) {
        auto& tile = AddTile<MomentPosterTileScript_R57>("Prefabs/Tiles/MomentPoster");
        // Replaces the 0.8 that AddTile has set, as these larger tiles would not fit the grid
        // otherwise.
        tile.GetTransform().SetLocalScale({0.34f, 0.34f, 1});
        tile.Populate(moment, nullptr, MomentPosterTileMode::Inventory);
    }
    auto& slideBar = AddTile<MomentPosterSlideBarController>("Prefabs/Tiles/MomentPosterSlideBar");
    slideBar.Popuplate(MomentPosters(), superstars[0]);
    Picture("tiles");
    // One sweep over the wall checks the labels of all these tiles together, after the picture has
    // given them time to be filled.
    for (const Ref<Text>& label : Wall().GetComponentsBelow<Text>())
        EXPECT_EQ(label->GetText().find("!!"), std::string::npos) << label->GetObject().GetPath() << " shows a key, not its text";
}

TEST_F(GalleryTest, TabsAndTheLoadingBar)
{
    int index = 0;
    for (const char* name : {"Roster", "Posters", "Belts", "Flags"}) {
        GenericTabButtonScript& tab = AddTile<GenericTabButtonScript>("Prefabs/frontEnd_generic_tab_button");
        tab.GetObject().GetRectTransform().SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
        tab.GetObject().GetRectTransform().SetSize({160, 72});
        // Index 2 is the plain tab. Index 0, 1 and 3 each differ from it in one argument, so that
        // the variants can be compared side by side.
        tab.PopulateTabButton(name, index == 0, index, 24, index == 1 ? 3 : 0, "", "", true, index == 3);
        ++index;
    }
    NewLoadingUI_R43& bar = *Instantiate(Template::Load("Prefabs/UI_LoadingProgressAnimation"))->GetComponent<NewLoadingUI_R43>();
    // The bar asks this callback for its message and progress, both of which are filled in by
    // reference.
    bar.getProgressCallback = [](std::string& message, float& progress) {
        message = "Building the ring";
        progress = 0.6f;
        return true;
    };
    game.Run(1);
    bar.ShowUI();
    Picture("tabs");
    // The fill must have arrived at the given progress exactly, with no easing still under way.
    EXPECT_EQ(bar.progressBarFill->GetFillAmount(), 0.6f);
}

TEST_F(GalleryTest, AListUnderTheFinger)
{
    SceneObject& window = Add("Widgets/RecyclingList", Wall(), {0, 0}, {480, 720});
    // This cell is only the model for the list's cells, so it is put far off to the side, out of
    // the picture.
    SceneObject& cell = Add("Widgets/RecyclingCell", Wall(), {2000, 0}, {456, 120});
    // Removed at once, so that the view added next is the only cell component when the list copies
    // the model.
    DestroyNow(cell.GetComponent<RecyclingCell>());
    cell.AddComponent<ScrollerTileCellView>();
    // Becomes the second label of a cell, after the one that the cell brings along; the callback
    // below relies on that order.
    Add("Widgets/Text", cell, {0, 0}, {400, 40});

    List<Ptr<ScrollerDataBase>> rows;
    for (int rank = 1; rank <= 100; ++rank) {
        rows.Add(New<ScrollerDataBase>());
        // The rank is captured by value because the callback runs long after the loop, whenever a
        // cell comes into view. Rank 1 shows 5000 points and rank 100 shows 50.
        rows.back()->DataPopulateCallback = [rank](Ref<ScrollerTileCellView>, Ptr<ScrollerDataBase>, Ref<SceneObject> shown) {
            const List<Ref<Text>> labels = shown->GetComponentsBelow<Text>();
            labels[0]->SetText("Rank " + std::to_string(rank));
            labels[1]->SetText(std::to_string(5050 - rank * 50) + " points");
        };
    }
    auto& list = window.AddComponent<ScrollerController>();
    list.myScroller = window.GetComponent<RecyclingList>();
    list.SetCellViewPrefab(&cell);
    list.SetTileSize(456, 120);
    list.SetData(rows);
    // The scroller, the model, the size and the data all have to be set before Reset builds the
    // visible cells.
    list.Reset();
    Picture("list");

    DragAndHold({270, 200}, {270, 700});
    Picture("list-scrolled");
    // Dragging up by 500 has moved the first three rows out, so the topmost cell now shows rank 4.
    EXPECT_EQ(list.GetActiveCells()[0]->GetComponentBelow<Text>()->GetText(), "Rank 4");
    // The window is 720 high and a cell 120, so six fit, and a seventh can be partly seen while
    // scrolling.
    EXPECT_LE(list.GetActiveCells().Count(), 7) << "only what is seen has a cell";
    // DragAndHold left the finger down; it is lifted so that the next test starts without a touch.
    Input::TouchUp(0, {270, 700});
    game.Frames(1);
}

TEST_F(GalleryTest, DragAndDrop)
{
    SceneObject& slot = Add("Widgets/RecyclingCell", Wall(), {0, 340}, {180, 200});
    // The slot only reports the drop; this callback is what moves the tile into it.
    slot.AddComponent<TileDropTargetSlot>().OnDroppedToTargetCallback = [](Ref<SceneObject> place, Ref<SceneObject> tile) {
        tile->GetComponent<TileDragHandler>()->IsEquiped = true;
        tile->SetParent(place);
    };
    SceneObject& strip = Add("Widgets/RecyclingCell", Wall(), {0, -200}, {520, 200});
    // A layout group would put its children in places of its own and override both the positions
    // set below and the drag.
    for (SceneObject* panel : {&slot, &strip}) DestroyNow(panel->GetComponent<VerticalLayoutGroup>());
    List<Ref<SceneObject>> tiles;
    for (const char* reward : {"SoftCurrency:2500", "HardCurrency:20", "HealthPack:3"}) {
        const Ref<SceneObject> tile = Instantiate(Template::Load("Prefabs/Tiles/Reward"), &strip);
        // The three tiles stand at -165, 0 and 165, so the one dragged later starts in the middle
        // of the strip.
        tile->GetRectTransform().SetAnchoredPosition({float(tiles.Count() - 1) * 165, 0});
        tile->GetComponent<RewardTileScript>()->Populate(New<RewardEntry>(reward));
        tile->GetOrAddComponent<CanvasGroup>();
        tile->AddComponent<TileDragHandler>();
        tiles.Add(tile);
    }
    game.Run(1);

    // Measured before the drag begins, after a second has let the widgets settle. The halfway
    // point lies outside the slot, so the picture shows the tile in the air.
    const Vector2 target = PlaceOf(slot).Center(), halfway{330, 480};
    DragAndHold(PlaceOf(*tiles[1]).Center(), halfway);
    Picture("drag");
    EXPECT_TRUE(PlaceOf(*tiles[1]).Contains(halfway)) << "it follows the finger";
    Input::TouchMove(0, target);
    // The frame between move and release lets the drag reach the slot before the finger is lifted.
    game.Frames(1);
    Input::TouchUp(0, target);
    Picture("drop");
    // Both are needed: the tile must belong to the slot and also be seen there.
    EXPECT_EQ(tiles[1]->GetParent().get(), &slot);
    EXPECT_TRUE(PlaceOf(*tiles[1]).Contains(target));
}
