#include "engine/core/ClassInfo.h"
#include "engine/core/Completion.h"
#include "engine/core/Event.h"
#include "engine/core/Map.h"
#include "engine/core/Math.h"
#include "tests/support/TestRun.h"

ENUM(Corner, None = 0, Red = 5, Blue, template_, Last = Blue)

struct Medal {
    RECORD(Medal)
    int rank = 3;
    std::string owner;
};
DESCRIBE(Medal) { FIELDS(rank, owner) }

class Ring : public Object {
    COMPONENT(Ring, Object)
public:
    void Knock(int times) { knocks += times; }
    void Close() { ++closed; }
    void Answer(bool yes, std::string text) { heard += (yes ? "+" : "-") + text; }
    ENUM_IN_CLASS(Rope, Top = 1 << 1, Bottom = Top * 2, Both = Top | Bottom)

    int knocks = 0, closed = 0;
    float height = 1;
    std::string heard;
    Ref<Ring> neighbour;
    List<Ref<class Nobody>> declaredOnly;
    Corner corner = Corner::None;

private:
    Completion<int> m_done;
};
DESCRIBE(Ring)
{
    FIELDS(height, neighbour, declaredOnly, corner)
    FIELD(declaredOnly).Size<Corner>();
    BUTTONS(Close)
    OPERATIONS(Knock)
    HOLDS(m_done)
}

TEST(Core, EnumerationsKnowTheirNames)
{
    EXPECT_EQ(NameOf(Corner::Blue), "Blue");
    EXPECT_EQ(NameOf(Corner::template_), "template");
    EXPECT_EQ(NameOf(Corner(99)), "99");
    EXPECT_EQ(NameOf(Ring::Rope::Bottom), "Bottom");
    EXPECT_EQ(NameOf(Ring::Rope(6)), "Both");
    EXPECT_EQ(int(Corner::Last), 6);
    EXPECT_EQ(Parse<Corner>("Last"), Corner::Last);
    EXPECT_EQ(Parse<Corner>("last"), std::nullopt);
    EXPECT_EQ(Parse<Corner>("rED", EnumText::AnyCase), Corner::Red);
    EXPECT_EQ(Parse<Corner>("6", EnumText::OrDigits), Corner::Blue);
    EXPECT_EQ(Parse<Corner>("", EnumText::OrDigits), std::nullopt);
    EXPECT_FALSE(IsDefined(Corner(1)));
    std::string all;
    for (Corner corner : All<Corner>()) all += NameOf(corner) + " ";
    EXPECT_EQ(all, "None Red Blue template Blue ");
}

TEST(Core, ClassesAreFilledAndCalledByName)
{
    const ClassInfo* info = ClassInfo::Find("Ring");
    ASSERT_TRUE(info);
    std::unique_ptr<Object> object(info->MakeObject());
    Ring& ring = static_cast<Ring&>(*object);
    EXPECT_TRUE(info->Call(ring, "Knock", 2.0));
    EXPECT_TRUE(info->Call(ring, "Close"));
    EXPECT_FALSE(info->Call(ring, "close"));
    EXPECT_EQ(ring.knocks, 2);
    EXPECT_EQ(ring.closed, 1);

    const FieldInfo* field = info->FindField("height");
    ASSERT_TRUE(field);
    *reinterpret_cast<float*>(static_cast<char*>(info->Cast(object.get())) + field->offset) = 7;
    EXPECT_EQ(ring.height, 7);
    EXPECT_EQ(info->FindField("declaredOnly")->length, 5);
    EXPECT_EQ(info->FindField("declaredOnly")->type->element->name, "Nobody");
    EXPECT_EQ(info->FindField("neighbour")->type->name, "Ring");
    EXPECT_TRUE(ClassInfo::Find("Medal")->IsRecord());
    EXPECT_EQ(std::static_pointer_cast<Medal>(ClassInfo::Find("Medal")->MakeRecord())->rank, 3);
}

TEST(Core, ReferencesReadNoneOnceTheObjectIsGone)
{
    auto ring = std::make_unique<Ring>();
    Ref<Ring> ref = ring.get();
    Ref<Object> base = ref;
    Callback<int> late = Bind(ring.get(), &Ring::Knock);
    late(1);
    EXPECT_EQ(ref->knocks, 1);
    EXPECT_EQ(As<Ring>(base), ref);
    ring = nullptr;
    EXPECT_FALSE(ref);
    EXPECT_TRUE(base == nullptr);
    EXPECT_THROW(ref->Close(), MissingReference);
    late(1); // does nothing
    Ptr<Medal> nothing;
    EXPECT_THROW(nothing->rank = 1, MissingReference);
    try {
        static_cast<void>(*Ref<class Nobody>());
        ADD_FAILURE() << "nothing was thrown";
    } catch (const MissingReference& error) {
        EXPECT_STREQ(error.what(), "no Nobody");
    }
}

TEST(Core, EventsKeepOrderAndOutliveFailures)
{
    TestRun run;
    run.ExpectError("a listener that fails");
    Event<bool, std::string> event;
    Ring a, b;
    event += Bind(&a, &Ring::Answer);
    event += Bind(&b, &Ring::Answer);
    event += Bind(&a, &Ring::Answer);
    event(true, "x");
    EXPECT_EQ(a.heard, "+x+x");
    event -= Bind(&a, &Ring::Answer); // the last one
    event -= Bind(&a, &Ring::Answer);
    event += Bind(&a, [&event](Ring& self, bool, std::string) { event.Clear(); }); // counts from the next raise
    event += [](bool, std::string) { throw std::runtime_error("a listener that fails"); };
    event += Bind(&b, &Ring::Answer);
    event(false, "y");
    EXPECT_EQ(a.heard, "+x+x");
    EXPECT_EQ(b.heard, "+x-y-y");
    EXPECT_FALSE(event.HasListeners());
}

TEST(Core, ACompletionRunsExactlyOnce)
{
    int runs = 0, dropped = 0;
    {
        Completion<int> done([&runs](int n) { runs += n; }, [&dropped] { ++dropped; });
        Completion<int> copy = done;
        done(5);
        copy(5);
        Completion<int> forgotten([&runs](int n) { runs += 100; }, [&dropped] { ++dropped; });
    }
    EXPECT_EQ(dropped, 0);
    RunPosted();
    RunPosted();
    EXPECT_EQ(runs, 5);
    EXPECT_EQ(dropped, 1);
}

TEST(Core, MapsKeepTheirOrder)
{
    Map<std::string, int> map;
    for (int i = 0; i < 40; ++i) map.Set("k" + std::to_string(i), i);
    map.Set("k3", -3);
    map.Remove("k0");
    EXPECT_EQ(map["k39"], 39);
    EXPECT_EQ(map.begin()->key, "k1");
    EXPECT_EQ((map.begin() + 2)->value, -3);
    EXPECT_THROW(map["k0"], NotInside);
    EXPECT_THROW(map.Add("k5", 1), std::invalid_argument);
    EXPECT_EQ(map.Get("no", 7), 7);
    List<int> list = {1, 2};
    EXPECT_THROW(list[2], NotInside);
}

TEST(Core, RotationsGoThereAndBack)
{
    for (Vector3 euler : {Vector3(10, 20, 30), Vector3(0, 350, 0), Vector3(300, 5, 90)}) {
        Vector3 back = Quaternion::FromEuler(euler).ToEuler();
        EXPECT_LT(Distance(euler, back), 0.01f) << euler.x;
    }
    Vector3 right = Quaternion::FromEuler({0, 90, 0}) * Vector3(0, 0, 1);
    EXPECT_LT(Distance(right, Vector3(1, 0, 0)), 1e-5f);
    Vector3 look = Quaternion::LookAlong({1, 1, 0}) * Vector3(0, 0, 1);
    EXPECT_LT(Distance(look, Vector3(1, 1, 0).Normalized()), 1e-5f);
}
