/*
 * Follows objects and components from creation to destruction and checks which hooks run, in which
 * order, and what references read afterwards. The small components here append words to one shared
 * string, and Story() hands it out and empties it, so each comparison covers only what happened
 * since the call before. Further tests cover copying, searching, messages and changes of parent.
 */
#include "engine/scene/Instantiate.h"
#include "engine/scene/SendMessage.h"
#include "engine/scene/Transform.h"
#include "tests/support/TestRun.h"

// What the components of a test did, in order.
static std::string s_story;
static void Tell(const std::string& what) { s_story += (s_story.empty() ? "" : " ") + what; }
// Called without using the result, it throws away what the setup has told, such as "a:created
// a:on".
static std::string Story() { return std::exchange(s_story, {}); }

// Tells of each of its hooks with the name of its object.
class Teller : public Component {
    COMPONENT(Teller, Component)
public:
    void OnCreated() override { Say("created"); }
    void OnEnabled() override { Say("on"); }
    void OnFirstFrame() override { Say("first"); }
    void OnFrame() override { Say("frame"); }
    void OnDisabled() override { Say("off"); }
    void OnDestroyed() override
    {
        Say("gone");
        // The name is told only while the reference still holds, so "sees:b" in a story proves
        // that b could be reached from this last hook.
        if (friendOfMine) Tell("sees:" + friendOfMine->GetObject().GetName());
    }
    void Hear(const std::string& word) { Say(word); }

    // One reference, a list and a map: the copying test fills all three to see that each kind is
    // pointed at the copies.
    Ref<Teller> friendOfMine;
    List<Ref<SceneObject>> others;
    Map<std::string, Ref<SceneObject>> named;

private:
    void Say(const std::string& what) { Tell(GetObject().GetName() + ":" + what); }
};
DESCRIBE(Teller)
{
    // Hear is listed as an operation and OnDestroyed isn't; the message test sends both and
    // expects only Hear to arrive.
    FIELDS(friendOfMine, others, named)
    OPERATIONS(Hear)
}

class Early : public Component {
    COMPONENT(Early, Component)
public:
    void OnFrame() override { Tell("early"); }
};
// Lower numbers run first, so Early comes before a Teller that was added ahead of it.
DESCRIBE(Early) { ORDER(-100); }

class Breaks : public Component {
    COMPONENT(Breaks, Component)
public:
    void OnFrame() override { throw std::runtime_error("broken frame"); }
};
DESCRIBE(Breaks) {}

class LifeTest : public EngineTest {
protected:
    // The string is static and outlives a test, so leftovers of the one before would spoil the
    // first comparison.
    LifeTest() { s_story.clear(); }
};

TEST_F(LifeTest, HooksRunInTheirOrder)
{
    SceneObject& a = SceneObject::Make("a");
    a.AddComponent<Teller>();
    // Both hooks run inside AddComponent, while "first" waits for the next frame.
    EXPECT_EQ(Story(), "a:created a:on");
    a.AddComponent<Early>();
    Frames(1);
    EXPECT_EQ(Story(), "a:first early a:frame"); // by the order of the class, then by age
    a.SetActive(false);
    a.SetActive(true);
    // Switching off and on repeats neither "created" nor, in the next frame, "first".
    EXPECT_EQ(Story(), "a:off a:on");
    Frames(1);
    EXPECT_EQ(Story(), "early a:frame");
    a.GetComponent<Teller>()->SetComponentEnabled(false);
    Frames(1);
    EXPECT_EQ(Story(), "a:off early");
    DestroyNow(&a);
    // The component was already disabled, so no second "off" comes before "gone".
    EXPECT_EQ(Story(), "a:gone");
}

TEST_F(LifeTest, AnInactiveObjectSleepsUntilItIsSwitchedOn)
{
    SceneObject& parent = SceneObject::Make("parent");
    parent.SetActive(false);
    SceneObject& child = SceneObject::Make("child", &parent);
    child.AddComponent<Teller>();
    Frames(1);
    // Nothing is created as long as a parent is inactive, although the child's own switch is on.
    EXPECT_EQ(Story(), "");
    EXPECT_TRUE(child.IsActiveItself());
    EXPECT_FALSE(child.IsActive());
    parent.SetActive(true);
    EXPECT_EQ(Story(), "child:created child:on");
    // The child is active before and after the move, so no hook runs.
    child.SetParent(nullptr);
    EXPECT_EQ(Story(), "");
    DestroyNow(&child);
    EXPECT_EQ(Story(), "child:off child:gone");
    SceneObject::Make("never", &parent).SetActive(false);
    parent.GetChild(0).AddComponent<Teller>();
    DestroyNow(&parent);
    EXPECT_EQ(Story(), ""); // never created, so nothing to take leave of
}

TEST_F(LifeTest, MarkedObjectsLeaveAtOnceAndEndLater)
{
    SceneObject& parent = SceneObject::Make("parent");
    Ref<SceneObject> row = &SceneObject::Make("row", &parent);
    Ref<Teller> teller = &row->AddComponent<Teller>();
    Story();
    // From here on the row is missing from its parent's children and from searches, but references
    // to it hold and it still knows its parent. It even gets its first frame before it ends with
    // that frame.
    DestroySoon(row);
    EXPECT_EQ(parent.ChildCount(), 0);
    EXPECT_FALSE(FindObject("row"));
    EXPECT_FALSE(FindFirst<Teller>());
    EXPECT_TRUE(row && teller);
    EXPECT_EQ(row->GetParent(), &parent);
    Frames(1);
    EXPECT_EQ(Story(), "row:first row:frame row:off row:gone");
    EXPECT_FALSE(row || teller);
    // Calling through a reference to something destroyed throws.
    EXPECT_THROW(teller->Hear("late"), MissingReference);

    Ref<SceneObject> later = &SceneObject::Make("later");
    DestroySoon(later, 0.5f);
    // 0.4 seconds are short of the delay of 0.5; the 0.2 after that pass it.
    Seconds(0.4);
    EXPECT_TRUE(later);
    Seconds(0.2);
    EXPECT_FALSE(later);
}

TEST_F(LifeTest, ATreeEndsTogether)
{
    SceneObject& a = SceneObject::Make("a");
    SceneObject& b = SceneObject::Make("b", &a);
    auto& first = a.AddComponent<Teller>();
    auto& second = b.AddComponent<Teller>();
    // They point at each other, so whichever ended first would be missing for the other if the
    // tree didn't end as one.
    first.friendOfMine = &second;
    second.friendOfMine = &first;
    Story();
    DestroyNow(&a);
    // All "off" hooks run before the first "gone", parents first. References stay valid until the
    // last hook: b still sees a, which has already said goodbye.
    EXPECT_EQ(Story(), "a:off b:off a:gone sees:b b:gone sees:a");
}

class Impatient : public Component {
    COMPONENT(Impatient, Component)
public:
    // Destroys again from within a destruction, possibly its own object or itself.
    void OnDestroyed() override { DestroyNow(victim); }
    Ref<Object> victim;
};
DESCRIBE(Impatient) {}

TEST_F(LifeTest, AHookMayDestroyWhatIsJustEnding)
{
    enum class Part { Object, Component };
    // Four combinations: first is what the test destroys, second is what the hook destroys while
    // that is going on. Each must end with the same story, every hook run once.
    for (Part first : {Part::Object, Part::Component})
        for (Part second : {Part::Object, Part::Component}) {
            const Ref<SceneObject> object = &SceneObject::Make("a");
            const Ref<Impatient> impatient = &object->AddComponent<Impatient>();
            const auto pick = [&](Part part) { return part == Part::Object ? Ref<Object>(object) : Ref<Object>(impatient); };
            object->AddComponent<Teller>();
            impatient->victim = pick(second);
            Story();
            DestroyNow(pick(first));
            EXPECT_FALSE(impatient);
            // The object outlives a destroyed component unless the hook took it along. This ends
            // it in the one case, and must do nothing in the others.
            DestroyNow(object);
            EXPECT_EQ(Story(), "a:off a:gone");
        }
}

// The memory stays for late replies, but what they touch reads as none.
TEST_F(LifeTest, LateCallsFindTheFieldsOfADestroyedComponent)
{
    Ref<Teller> teller = &SceneObject::Make("a").AddComponent<Teller>();
    // A plain pointer, because the reference reads as none after the destruction.
    Teller* memory = teller.get();
    Callback<int&> late = Bind(memory, [](Teller& self, int& seen) { seen = self.friendOfMine ? 1 : 2; });
    DestroyNow(&teller->GetObject());
    int seen = 0;
    // The callback writes 1 or 2, so a 0 left in seen means that it didn't run.
    late(seen);
    EXPECT_EQ(seen, 2);
    EXPECT_THROW(memory->GetObject(), MissingReference);
    // After 121 seconds the callback is no longer carried out and seen keeps its 0.
    Seconds(121);
    seen = 0;
    late(seen);
    EXPECT_EQ(seen, 0);
}

class Holder : public Component {
    COMPONENT(Holder, Component)
public:
    // A field named in HOLDS must still be there in this hook; it is let go only afterwards.
    void OnDestroyed() override { Tell(m_held ? "still held" : "empty"); }
    std::shared_ptr<int> m_held;
};
DESCRIBE(Holder) { HOLDS(m_held) }

// Others may wait for what a component holds, so it does not wait for the memory.
TEST_F(LifeTest, HeldFieldsLetGoRightAfterTheLastHook)
{
    auto held = std::make_shared<int>(1);
    SceneObject& a = SceneObject::Make("a");
    a.AddComponent<Holder>().m_held = held;
    DestroyNow(&a);
    EXPECT_EQ(Story(), "still held");
    // Only the local pointer is left, so the component has dropped its share without waiting for
    // its memory to go.
    EXPECT_EQ(held.use_count(), 1);
}

TEST_F(LifeTest, AnErrorEndsOnlyItsHook)
{
    SceneObject& a = SceneObject::Make("a");
    a.AddComponent<Breaks>();
    // Added after Breaks and with the same order, so its frame comes after the one that throws.
    a.AddComponent<Teller>();
    Story();
    Frames(1);
    EXPECT_EQ(Story(), "a:first a:frame");
    ExpectError("Breaks::OnFrame");
}

TEST_F(LifeTest, CopiesPointIntoThemselves)
{
    SceneObject& outside = SceneObject::Make("outside");
    SceneObject& row = SceneObject::Make("row");
    SceneObject& child = SceneObject::Make("child", &row);
    auto& top = row.AddComponent<Teller>();
    auto& inner = child.AddComponent<Teller>();
    top.friendOfMine = &inner;
    // One reference into the copied tree, one out of it and one empty. In the copy the first
    // points to the copied child, the second still to the same outside object, and the third stays
    // empty.
    top.others = {&child, &outside, nullptr};
    top.named.Set("child", &child);
    inner.friendOfMine = &top;
    child.GetTransform().SetLocalPosition({1, 2, 3});
    child.SetTag("star");

    Ref<SceneObject> copy = Instantiate(Ref<SceneObject>(&row), &outside);
    EXPECT_EQ(copy->GetPath(), "/outside/row(Clone)");
    Ref<Teller> copied = copy->GetComponent<Teller>();
    SceneObject& copiedChild = copy->GetChild(0);
    EXPECT_EQ(copied->friendOfMine, copiedChild.GetComponent<Teller>());
    EXPECT_EQ(copiedChild.GetComponent<Teller>()->friendOfMine, copied);
    EXPECT_EQ(copied->others, (List<Ref<SceneObject>>{&copiedChild, &outside, nullptr}));
    EXPECT_EQ(copiedChild.GetTransform().GetLocalPosition(), Vector3(1, 2, 3));
    EXPECT_EQ(copied->named["child"], &copiedChild);
    EXPECT_EQ(copiedChild.GetTag(), "star");
    // Redirecting the copy must leave the original alone.
    EXPECT_EQ(top.friendOfMine, &inner);

    // Copying a component copies its whole object and returns the component on the copy. The
    // parent isn't part of that, so the reference to top stays with the original.
    Ref<Teller> another = Instantiate(Ref<Teller>(&inner));
    EXPECT_EQ(another->GetObject().GetPath(), "/child(Clone)");
    EXPECT_EQ(another->friendOfMine, &top);
}

TEST_F(LifeTest, SearchesFindByNamePathAndClass)
{
    SceneObject& hud = SceneObject::Make("UI_Battle_HUD");
    SceneObject& slot = SceneObject::Make("Slot1", &hud);
    SceneObject& button = SceneObject::Make("Button", &slot);
    SceneObject& other = SceneObject::Make("Button");
    other.AddComponent<Teller>();
    auto& first = button.AddComponent<Teller>();

    // A path without a leading slash may start at any depth, and the first match in the hierarchy
    // wins, so "Button" is the one below the HUD. With the slash it has to start at a root, which
    // Slot1 is not. Case counts, and an empty path finds nothing.
    const std::pair<const char*, SceneObject*> cases[] = {
        {"Button", &button},
        {"/Button", &other},
        {"Slot1/Button", &button},
        {"/UI_Battle_HUD/Slot1/Button", &button},
        {"/Slot1/Button", nullptr},
        {"Slot2/Button", nullptr},
        {"button", nullptr},
        {"", nullptr},
    };
    for (auto& [path, expected] : cases) EXPECT_EQ(FindObject(path).get(), expected) << path;
    EXPECT_EQ(FindChild(hud, "Slot1/Button"), &button);
    EXPECT_EQ(FindFirst<Teller>(), &first); // in hierarchy order, not by age
    EXPECT_EQ(FindEvery<Teller>().Count(), 2);
    EXPECT_EQ(hud.GetComponentBelow<Teller>(), &first);
    // The search upwards begins with the object itself.
    EXPECT_EQ(button.GetComponentAbove<Transform>(), &button.GetTransform());

    // Hides everything below it from searches of the whole scene and from GetComponentBelow,
    // unless inactive objects are asked for. FindChild looks at inactive ones anyway.
    hud.SetActive(false);
    EXPECT_EQ(FindObject("Button"), &other);
    EXPECT_FALSE(FindObject("Slot1"));
    EXPECT_EQ(FindChild(hud, "Slot1"), &slot);
    EXPECT_FALSE(hud.GetComponentBelow<Teller>());
    EXPECT_EQ(hud.GetComponentBelow<Teller>(Inactive::Include), &first);
    other.SetName("Renamed");
    EXPECT_EQ(FindObject("Renamed"), &other);
    // The other Button is still there, but below the inactive HUD.
    EXPECT_FALSE(FindObject("Button"));
}

TEST_F(LifeTest, MessagesReachWhoKnowsThem)
{
    SceneObject& a = SceneObject::Make("a");
    SceneObject& b = SceneObject::Make("b", &a);
    a.AddComponent<Teller>();
    a.AddComponent<Early>();
    b.AddComponent<Teller>();
    Story();
    // Early sits on the same object and has no Hear; it is passed over.
    SendMessage(&a, "Hear", "hello");
    SendMessage(&a, "OnDestroyed");
    EXPECT_EQ(Story(), "a:hello");
    SendMessageToAll("Hear", "all");
    EXPECT_EQ(Story(), "a:all b:all");
    // This makes b inactive as well, and inactive objects get no messages.
    a.SetActive(false);
    Story();
    SendMessage(&b, "Hear", "nobody");
    EXPECT_EQ(Story(), "");
}

TEST_F(LifeTest, ANewParentKeepsTheWorldOrTheLocalPlace)
{
    SceneObject& parent = SceneObject::Make("parent");
    parent.GetTransform().SetPosition({10, 0, 0});
    parent.GetTransform().SetLocalScale({2, 2, 2});
    parent.GetTransform().SetLocalEulerAngles({0, 0, 90});
    SceneObject& child = SceneObject::Make("child");
    Transform& place = child.GetTransform();
    place.SetPosition({10, 4, 0});
    child.SetParent(&parent);
    // The place in the world stays, so the local one is worked out anew: (0, 4, 0) away from the
    // parent, turned back by 90 degrees is (4, 0, 0), halved by the scale (2, 0, 0). The local
    // scale becomes 0.5 to keep 1 in the world.
    EXPECT_LT(Distance(place.GetPosition(), Vector3(10, 4, 0)), 1e-5f);
    EXPECT_LT(Distance(place.GetLocalPosition(), Vector3(2, 0, 0)), 1e-5f);
    EXPECT_LT(Distance(place.GetWorldScale(), Vector3(1, 1, 1)), 1e-5f);
    // The local numbers stay this time, and without a parent they are the world's.
    child.SetParent(nullptr, Keep::Local);
    EXPECT_LT(Distance(place.GetPosition(), Vector3(2, 0, 0)), 1e-5f);
    EXPECT_LT(Distance(place.GetLocalScale(), Vector3(0.5f, 0.5f, 0.5f)), 1e-5f);
}
