#include "social/ChannelList.h"

#include "app/profile/PlayerInfoScript.h"
#include "engine/assets/Content.h"
#include "engine/ui/RecyclingList.h"
#include "engine/ui/ScrollView.h"
#include "social/ChatChannel.h"
#include "tests/support/ScreenTest.h"
#include "ui/stack/UITemplates.h"

// A line of the chat, 100 high.
static bool ReadLine(std::string_view path, std::string_view, std::string* bytes)
{
    if (path != "Test/ChatLine") return false;
    if (bytes)
        *bytes = R"({"name": "Line", "rect": {"size": [200, 100]},
            "components": [{"class": "ScrollerTileCellView"}, {"class": "LayoutElement", "minHeight": 100}]})";
    return true;
}
static const bool s_known = Content::AddSource(ReadLine);

struct Line : MultiViewScrollerData {
    std::string GetPrefabName() const override { return "test_line"; }
};

struct Talk : ChatChannel {
    void Say(const std::string& who, bool isOwn = false)
    {
        const auto entry = New<ChatEntryInfo>();
        entry->UDID = who;
        entry->Message = std::to_string(++said);
        entry->isUser = isOwn;
        AddChatEntry(entry);
    }
    // Its first page comes when a test says so.
    bool LoadMoreChatMessages(int, int64_t, int, Done done) override
    {
        answer = std::move(done);
        return true;
    }
    int said = 0;
    Done answer;
};

struct ChannelListTest : ScreenTest {
    ChannelListTest()
    {
        SceneObject::Make("player").AddComponent<PlayerInfoScript>();
        UITemplates::Reset();
        UITemplates::Register("test_line", "Test/ChatLine");
        SceneObject& window = Add("window", {0, 0, 200, 400});
        window.AddComponent<ScrollView>().horizontal = false;
        view = &window.AddComponent<ChatScrollerController>();
        view->myScroller = &window.AddComponent<RecyclingList>();
        view->OnDisabled();
        view->OnEnabled(); // it listens to its list from now on
        list = New<ChannelList>(view, [](const Ptr<ChatEntryInfo>& entry) { return entry->UDID == "blocked" ? nullptr : New<Line>(); });
        list->upButton = &Add("up", {});
        list->backButton = &Add("back", {});
        list->isStop = [](const ChatEntryInfo& entry) { return entry.UDID == "asks"; };
    }
    ~ChannelListTest() override { list->Follow(nullptr); }
    float Position() const { return view->GetScrollerPos(); }

    Ref<ChatScrollerController> view;
    Ptr<ChannelList> list;
    Ptr<Talk> talk = New<Talk>();
};

TEST_F(ChannelListTest, WhoReadsTheNewestLinesStaysThere)
{
    talk->Say("a");
    list->Follow(talk);
    Frames(2);
    EXPECT_FLOAT_EQ(400 - PlaceOf(*view->GetActiveCells()[0]).Top(), 300) << "a single line lies at the bottom";
    talk->Say("blocked");
    for (int i = 0; i < 9; i++) talk->Say(i == 2 ? "asks" : "a");
    Frames(2);
    EXPECT_EQ(list->rows().Count(), 10);
    EXPECT_FLOAT_EQ(Position(), 600);
    EXPECT_TRUE(list->upButton->IsActive());
    EXPECT_FALSE(list->backButton->IsActive());

    list->JumpUp(); // to the third line, which asks for something
    Seconds(2);
    EXPECT_NEAR(Position(), 300, 0.5);
    talk->Say("b");
    Frames(2);
    EXPECT_NEAR(Position(), 300, 0.5) << "who reads old lines is left there";
    EXPECT_TRUE(list->backButton->IsActive());
    list->JumpUp();
    Seconds(2);
    EXPECT_NEAR(Position(), 0, 0.5);
    talk->Say("me", true);
    Frames(2);
    EXPECT_FLOAT_EQ(Position(), 800);

    list->RemoveRows([](const ChatEntryInfo& entry) { return entry.UDID == "asks"; });
    EXPECT_EQ(list->rows().Count(), 11);
    list->Follow(nullptr);
    talk->Say("a");
    EXPECT_EQ(list->rows().Count(), 11);
    list->Follow(talk);
    EXPECT_EQ(list->rows().Count(), 13);
    talk->Clear();
    EXPECT_TRUE(list->rows().empty());
}

TEST_F(ChannelListTest, ALateFirstPageEndsAtTheNewestLineWhoeverLooksAway)
{
    list->ring = &Add("ring", {});
    for (const bool comesMeanwhile : {false, true}) {
        const auto late = New<Talk>();
        list->Follow(late);
        EXPECT_TRUE(list->ring->IsActive());
        list->Follow(nullptr); // another tab
        const auto arrive = [&] {
            for (int i = 0; i < 9; i++) late->Say("a");
            late->answer(false, -1, 0);
        };
        if (comesMeanwhile) arrive();
        list->Follow(late);
        EXPECT_EQ(list->ring->IsActive(), !comesMeanwhile);
        if (!comesMeanwhile) arrive();
        Frames(2);
        EXPECT_FALSE(list->ring->IsActive());
        EXPECT_FLOAT_EQ(Position(), 500);
        list->Follow(nullptr);
    }
}
