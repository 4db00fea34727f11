/*
 * Runs tweens, sequences, splines and curves and compares the values they reach with those worked
 * out by hand. The tween and sequence tests let a PlayWorld pass time, look at a value midway and
 * again after the end; the spline and curve tests need no world, as they only ask for values.
 * Midway values get a tolerance because time moves in whole frames, while end values are mostly
 * compared exactly, since a finished tween has to land on its target.
 */
#include <gtest/gtest.h>

#include "engine/tween/Tween.h"
#include "engine/ui/Element.h"
#include "engine/ui/Label.h"
#include "tests/PlayWorld.h"

TEST(Tween, MovesFromWhereItsTargetIsWhenItStarts) {
    PlayWorld world;
    const Ref<Entity> box = Entity::New("Box");
    // The returned handle is dropped at once, and the movement goes on without it.
    Tween::MoveLocal(box, {4, 0, 0}, 1).After(0.5f);
    world.Run(0.4);
    box->SetLocalPosition({2, 0, 0});
    world.Run(0.6);
    // One second in, half of the movement is done: from 2 to 4 that is 3. Had the start been taken
    // at creation, it would be 2.
    EXPECT_NEAR(box->LocalPosition().x, 3, 0.1f);
    world.Run(0.6);
    EXPECT_EQ(box->LocalPosition().x, 4);
}

TEST(Tween, EndsOnceAndNotAtAllWhenStoppedOrItsTargetIsGone) {
    PlayWorld world;
    struct Row {
        const char* name;
        // A plain function pointer, so the lambdas in the rows capture nothing and get all they
        // need as arguments.
        void (*meanwhile)(Tween&, Ref<Entity>);
        int ends;
        float x;
    };
    const Row rows[] = {
        {"left alone", [](Tween&, Ref<Entity>) {}, 1, 10},
        {"stopped", [](Tween& tween, Ref<Entity>) { tween.Stop(); }, 0, 5},
        {"finished early", [](Tween& tween, Ref<Entity>) { tween.Finish(); }, 1, 10},
        {"all of the target finished", [](Tween&, Ref<Entity> box) { Tween::FinishAllOf(box.Get()); }, 1, 10},
        {"all of the target stopped", [](Tween&, Ref<Entity> box) { Tween::StopAllOf(box.Get()); }, 0, 5},
        {"target destroyed", [](Tween&, Ref<Entity> box) { Destroy(box); }, 0, 5},
    };
    for (const Row& row : rows) {
        SCOPED_TRACE(row.name);
        int ends = 0;
        float x = 0;
        const Ref<Entity> box = Entity::New("Box");
        // The callbacks refer to variables of this round of the loop, so the tween must have come
        // to rest before the round ends.
        const auto move = [&x](float share) { x = 10 * share; };
        Tween tween = Tween::Share(box.Get(), 1, move).Then(Callback<>(nullptr, [&ends] { ++ends; }));
        world.Run(0.5);
        row.meanwhile(tween, box);
        world.Run(1);
        EXPECT_EQ(ends, row.ends);
        // After half a second x is 5. Finishing jumps to 10, while stopping and destroying leave
        // it where it was.
        EXPECT_NEAR(x, row.x, 0.3f);
        EXPECT_FALSE(tween.Running());
    }
}

TEST(Tween, MovesFieldsFromWhatTheyAreAlsoBeyondTheirEnd) {
    PlayWorld world(R"({"entities": [{"name": "Sign",
        "components": [{"type": "Element", "size": [100, 40]}, {"type": "Label", "text": "!"}]}]})");
    const Ref<Element> element = world.Find<Element>("Sign");
    const Ref<Label> label = world.Find<Label>("Sign");
    label->color = {1, 0, 0, 1};
    Tween::To(label, &Label::color, {0, 0, 1, 0}, 1);
    Tween::To(element, &Element::size, {200, 40}, 1).With(Ease::OutBack);
    float widest = 0;
    // The comma keeps both steps in the loop. Thirty frames are about half the tween's time, and
    // OutBack has already carried the width beyond 200 by then.
    for (int i = 0; i < 30; ++i) world.Frames(1), widest = std::max(widest, element->size.x);
    EXPECT_NEAR(label->color.r, 0.5f, 0.02f);
    EXPECT_NEAR(label->color.a, 0.5f, 0.02f);
    EXPECT_GT(widest, 205);
    world.Run(1);
    // However far it went beyond, the end is the exact value asked for.
    EXPECT_EQ(element->size, Vec2(200, 40));
    EXPECT_EQ(label->color, Color(0, 0, 1, 0));
}

TEST(Tween, RealTimeGoesOnWhileTheGameStandsStill) {
    PlayWorld world;
    Time::SetScale(0);
    float game = 0, real = 0;
    Tween::Share(nullptr, 1, [&](float share) { game = share; });
    Tween::Share(nullptr, 1, [&](float share) { real = share; }).OnRealTime();
    // The world's time runs on for 1.1 seconds at scale 0, so only the tween on real time gets to
    // its end.
    world.Run(1.1);
    EXPECT_EQ(game, 0);
    EXPECT_EQ(real, 1);
}

TEST(Sequence, RunsItsPartsInOrderAndAgainInEveryRound) {
    PlayWorld world;
    std::string order;
    const auto note = [&order](char c) { return Callback<>(nullptr, [&order, c] { order += c; }); };
    Sequence sequence;
    // Joined parts start together: b ends at 0.1 and a at 0.2. The wait follows the longer one, so
    // c comes at 0.4 and a round lasts 0.4 seconds.
    sequence.Append(Tween::Share(nullptr, 0.2f, [](float) {}).Then(note('a')))
        .Join(Tween::Share(nullptr, 0.1f, [](float) {}).Then(note('b')))
        .Wait(0.2f)
        .Call(note('c'));
    // Two is the number of rounds in all, and the last callback belongs to the whole sequence, not
    // to a round.
    sequence.Repeat(2).Then(note('!'));
    world.Run(0.3);
    EXPECT_EQ(order, "ba");
    world.Run(0.7);
    EXPECT_EQ(order, "bacbac!");
}

TEST(Sequence, EndingATargetsMovementConcernsItsPartAlone) {
    struct Row {
        const char* name;
        void (*end)(const Object*);
        float lidStaysAt;
    };
    // Both functions have the same signature, so one pointer type serves both rows.
    for (const Row& row : {Row{"stopped", &Tween::StopAllOf, 2}, Row{"finished", &Tween::FinishAllOf, 4}}) {
        SCOPED_TRACE(row.name);
        PlayWorld world;
        const Ref<Entity> lid = Entity::New("Lid"), pot = Entity::New("Pot");
        Sequence together;
        together.Append(Tween::MoveLocal(lid, {4, 0, 0}, 1)).Join(Tween::MoveLocal(pot, {4, 0, 0}, 1));
        world.Run(0.5);
        row.end(lid.Get());
        for (const float seconds : {0.1f, 1.0f}) {
            world.Run(seconds);
            EXPECT_NEAR(lid->LocalPosition().x, row.lidStaysAt, 0.2f);
            // The pot must still be on its way after 0.6 seconds and have arrived after 1.6,
            // whatever happened to the lid.
            EXPECT_EQ(pot->LocalPosition().x == 4, seconds == 1);
        }
    }
}

TEST(Spline, IsWalkedEvenlyThroughItsPoints) {
    const std::vector<Vec3> corners = {{0, 0, 0}, {1, 0, 0}, {1, 0, 6}, {2, 1, 6}};  // unevenly spaced
    for (const bool isClosed : {false, true}) {
        SCOPED_TRACE(isClosed);
        const Spline way(corners, isClosed);
        EXPECT_EQ(way.At(-1), corners.front());
        // A closed way does not start over: beyond its length it stays at the end, which is its
        // first corner.
        EXPECT_LT(glm::distance(way.At(way.Length() + 1), isClosed ? corners.front() : corners.back()), 1e-4f);
        std::vector<float> nearest(corners.size(), 9);
        constexpr float step = 0.05f;
        for (float at = 0; at + step < way.Length(); at += step) {
            const Vec3 here = way.At(at), ahead = way.At(at + step);
            // Places are given by distance along the way, so equal steps must cover equal ground
            // although the corners lie 1, 6 and about 1.4 apart.
            EXPECT_NEAR(glm::distance(here, ahead), step, step * 0.1f) << at;
            EXPECT_GT(glm::dot(way.Tangent(at + step / 2), Normalized(ahead - here)), 0.99f) << at;
            for (size_t i = 0; i < corners.size(); ++i)
                nearest[i] = std::min(nearest[i], glm::distance(here, corners[i]));
        }
        // The samples are 0.05 apart and stop short of the end, hence the allowance of two steps.
        for (const float distance : nearest) EXPECT_LT(distance, 2 * step);
    }
    EXPECT_EQ(Spline({{1, 2, 3}}).At(5), Vec3(1, 2, 3));
    // A single point has no direction, so the tangent is zero and not the result of a division by
    // zero length.
    EXPECT_EQ(Spline({{1, 2, 3}}).Tangent(5), Vec3(0));
}

TEST(Curve, GoesThroughItsPointsWithoutLeavingTheirRange) {
    const Curve curve({{0, 0}, {0.4f, 1}, {0.6f, 1}, {1, 0.5f}});
    EXPECT_EQ(curve.At(-1), 0);
    EXPECT_NEAR(curve.At(0.4f), 1, 1e-5f);
    // Between two points of equal height the curve must stay level; a smooth curve that merely
    // hits its points could bulge above 1 here.
    EXPECT_NEAR(curve.At(0.5f), 1, 1e-5f);
    EXPECT_EQ(curve.At(2), 0.5f);
    for (float t = 0; t <= 1; t += 0.01f) EXPECT_LE(curve.At(t), 1.0001f);
    // Only the ends are fixed for each ease, as one like OutBack leaves the range in between.
    for (const EnumEntry& ease : EnumEntries<Ease>()) {
        SCOPED_TRACE(ease.name);
        EXPECT_NEAR(Eased(Ease(ease.value), 0), 0, 1e-5f);
        EXPECT_NEAR(Eased(Ease(ease.value), 1), 1, 1e-5f);
    }
}
