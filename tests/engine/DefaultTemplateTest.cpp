#include "engine/scene/DefaultTemplate.h"

#include "engine/animation/Animator.h"
#include "engine/audio/AudioClip.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Template.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/InputField.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/RecyclingList.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "tests/support/ScreenTest.h"

class PostcardScreen;

// A tile of the screen below. It refers back to its screen.
class PostcardTile : public Component {
    COMPONENT(PostcardTile, Component)
public:
    void OnClickClaim(int) { claims++; }

    Ref<Image> stamp;
    Ref<Text> m_senderText;
    Ref<PostcardScreen> screen;
    int claims = 0;
};
DESCRIBE(PostcardTile)
{
    FIELDS(stamp, m_senderText, screen)
    BUTTONS(OnClickClaim)
}

class PostcardScreen : public Component {
    COMPONENT(PostcardScreen, Component)
public:
    void OnClickClose() { closed = true; }
    void OnClickSendAll() {}
    void OnShown() { shown++; }

    Ref<Text> titleText, balanceText;
    Ref<Button> closeButton;
    Ref<SceneObject> tilesParent, emptyHint, spare;
    Ref<PostcardTile> newest;
    Ref<PostcardTile> tilePrefab;
    List<Ref<Image>> stars;
    Ref<Toggle> onlyFriends;
    Ref<Slider> volume;
    Ref<InputField> message;
    Ref<RecyclingList> list;
    Ref<Animator> animator;
    Ptr<AudioClip> StampSound;
    bool closed = false;
    int shown = 0;
};
DESCRIBE(PostcardScreen)
{
    LOOK("Screen");
    TEMPLATE("Prefabs/UI_FrontEnd_Postcards");
    FIELDS(titleText, balanceText, closeButton, tilesParent, emptyHint, newest, tilePrefab, stars, onlyFriends, volume, message, list,
        animator, StampSound)
    FIELD(stars).Size(3);
    FIELD(spare).Optional();
    BUTTONS(OnClickClose, OnClickSendAll)
    AFTER("In", OnShown)
}

class DefaultTemplateTest : public ScreenTest {};

TEST_F(DefaultTemplateTest, AScreenWithoutAFileWorks)
{
    Ref<SceneObject> source = Template::Load("Prefabs/UI_FrontEnd_Postcards");
    ASSERT_TRUE(source);
    EXPECT_EQ(source->GetName(), "UI_FrontEnd_Postcards");
    EXPECT_FALSE(Template::Load("Prefabs/UI_FrontEnd_Nothing"));

    Ref<PostcardScreen> screen = Instantiate(source, canvas)->GetComponent<PostcardScreen>();
    Frames(3);
    ASSERT_TRUE(screen->titleText && screen->emptyHint && screen->newest && screen->onlyFriends && screen->volume && screen->message);
    EXPECT_FALSE(screen->spare);
    EXPECT_TRUE(screen->StampSound);
    EXPECT_EQ(screen->stars.Count(), 3);
    EXPECT_EQ(screen->tilesParent->ChildCount(), 0); // whatever the game puts there is alone
    for (Component* part : {(Component*)screen->titleText.get(), (Component*)screen->stars[2].get(), (Component*)screen->list.get()}) {
        EXPECT_TRUE(part->GetObject().IsBelow(screen->GetObject()));
        Vector2 size = part->GetObject().GetRectTransform().GetSize();
        EXPECT_TRUE(size.x > 20 && size.y > 20) << part->GetObject().GetPath();
    }

    // The button that a field refers to is the one that the operation needs.
    screen->closeButton->Click();
    EXPECT_TRUE(screen->closed);
    EXPECT_EQ(screen->GetObject().GetComponentsBelow<Button>().Count(), 3);
    // Operations with an argument get an empty one.
    screen->newest->GetComponentBelow<Button>()->Click();
    EXPECT_EQ(screen->newest->claims, 1);
    EXPECT_FALSE(screen->newest->screen); // or it would hold itself without end

    ASSERT_TRUE(screen->tilePrefab);
    EXPECT_TRUE(screen->tilePrefab->GetObject().IsTemplate());
    EXPECT_TRUE(Instantiate(screen->tilePrefab, screen->tilesParent)->stamp);

    screen->animator->Play("In");
    Seconds(0.2);
    EXPECT_EQ(screen->shown, 1);
    EXPECT_TRUE(screen->animator->IsInState("Idle"));
}

TEST_F(DefaultTemplateTest, TitlesAreReadable)
{
    const std::pair<const char*, const char*> cases[] = {
        {"m_playerNameText", "Player name"},
        {"OnClickSendAll", "Send all"},
        {"closeButton", "Close"},
        {"mStars", "Stars"},
        {"PVPHubController", "PVP hub"},
        {"UI_FrontEnd_Store", "UI front end store"},
        {"btnOK", "OK"},
        {"x", "X"},
        {"Text", "Text"},
        {"", ""},
    };
    for (auto& [name, title] : cases) EXPECT_EQ(DefaultTemplate::TitleOf(name), title);
}
