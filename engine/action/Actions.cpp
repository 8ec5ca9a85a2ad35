/*
 * Brings a node's values to where they belong at a given time, with actions nested as a tree of
 * spans whose lengths are fixed when they are made. step of the outermost span adds up the time
 * and calls goTo, which runs begin once after each start and then to. A group turns its time into
 * a local time for its parts and calls their goTo, so the parts' own clocks stay unused. Groups
 * hold their parts; a span that nothing holds is freed at the end of the frame.
 */
#include "engine/action/Actions.h"

#include "engine/scene/Frames.h"
#include "engine/scene/Node.h"
#include "engine/scene/Sprite.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <limits>

namespace eng {
namespace {

// No sum of steps reaches infinity, so a span of this length keeps answering Running.
constexpr double endless = std::numeric_limits<double>::infinity();

// An action of known length that can be brought to any moment of it. So groups, repetitions and easings work
// on each other in any mixture.
class Span : public Action {
public:
    explicit Span(double seconds) : length(std::max(seconds, 0.)) {}

    // Only rewinds. begin waits for the first goTo, because a later part of a sequence must read
    // the node when its turn comes.
    void start(Node* node) override {
        Action::start(node);
        passed = 0;
        begun = false;
    }
    // At the end the answer is the time left over: with length 1, passed 0.9 and a step of 0.25,
    // the span goes to 1 and returns 0.15.
    float step(float dt) override {
        passed += dt;
        goTo(std::min(passed, length));
        return passed >= length ? float(passed - length) : Running;
    }
    // Easings may go a little past both ends.
    void goTo(double seconds) {
        // begin and to rely on this check when they use target.
        if (cancelled || !target) return;
        if (!std::exchange(begun, true)) begin();
        to(seconds);
    }
    double seconds() const { return length; }

protected:
    virtual void begin() {} // the node is as the actions before have left it
    virtual void to(double seconds) = 0;
    // A span of length 0 counts as complete at once, which also avoids 0 / 0.
    double part(double seconds) const { return length > 0 ? seconds / length : 1; }

    double length;

private:
    double passed = 0;
    bool begun = false;
};
using Spans = std::vector<Ptr<Span>>;

Spans spansOf(const std::vector<Action*>& actions) {
    Spans spans;
    for (Action* action : actions)
        if (auto* span = dynamic_cast<Span*>(action)) spans.push_back(span);
    return spans;
}
// A new object starts with one owner. drop gives that up, so whoever wants to keep the action must
// hold it before the frame ends.
template<class T, class... A> Span* fresh(A&&... a) {
    T* action = new T(std::forward<A>(a)...);
    action->drop();
    return action;
}

class Wait : public Span {
public:
    using Span::Span;
    void to(double) override {}
};

class Call : public Span {
public:
    explicit Call(std::function<void()> what) : Span(0), what(std::move(what)) {}
    void to(double) override {
        // to can come repeatedly, as when an easing takes a sequence past its end and this is the
        // last part; over lets what run once for each begin.
        if (!std::exchange(over, true) && what) what();
    }

protected:
    void begin() override { over = false; }

private:
    std::function<void()> what;
    bool over = false;
};

// Some numbers of the node on their way to a goal, or by a distance. Ways by a distance add up with whatever
// else moves the node.
template<size_t N> class Change : public Span {
public:
    using Values = std::array<float, N>;
    using Get = Values (*)(const Node&);
    using Set = void (*)(Node&, const Values&);

    Change(float seconds, Get get, Set set, Values goal, bool by = false)
        : Span(seconds), get(get), set(set), goal(goal), by(by) {}

protected:
    void begin() override {
        from = last = get(*target);
        for (size_t i = 0; i < N; ++i) way[i] = by ? goal[i] : goal[i] - from[i];
    }
    void to(double seconds) override {
        double done = part(seconds);
        // The tolerance absorbs rounding in the summed steps. A way to a goal then gets the exact
        // goal; a way by a distance can't, as others may have moved the node.
        bool arrived = std::abs(done - 1) < 1e-6;
        Values now = get(*target);
        for (size_t i = 0; i < N; ++i) {
            // Moves by others shift the start. From 100 by 50, halfway is 125; if something else
            // adds 10, now is 135, from becomes 110 and the end is 160.
            if (by) from[i] += now[i] - last[i];
            now[i] = !by && arrived ? goal[i] : from[i] + float(way[i] * done + arc(done, i));
        }
        set(*target, now);
        // Read back, not copied from now: whatever the setter rounds would otherwise count as a
        // move by others at the next call.
        last = get(*target);
    }
    virtual double arc(double, size_t) { return 0; }

    Get get;
    Set set;
    Values goal, from{}, way{}, last{};
    bool by;
};

using One = std::array<float, 1>;
using Two = std::array<float, 2>;
using Three = std::array<float, 3>;

Two placeOf(const Node& n) { return {n.pos().x, n.pos().y}; }
void setPlace(Node& n, const Two& v) { n.setPos({v[0], v[1]}); }
Two scaleOf(const Node& n) { return {n.scaleX(), n.scaleY()}; }
void setScale(Node& n, const Two& v) { n.setScale(v[0], v[1]); }
Two turnOf(const Node& n) { return {n.rotationX(), n.rotationY()}; }
void setTurn(Node& n, const Two& v) { n.setRotation(v[0], v[1]); }
One opacityOf(const Node& n) { return {float(n.opacity())}; }
void setOpacity(Node& n, const One& v) { n.setOpacity(int(std::lround(v[0]))); }
Three tintOf(const Node& n) { return {float(n.color().r), float(n.color().g), float(n.color().b)}; }
void setTint(Node& n, const Three& v) {
    // An easing can overshoot, and 280 cast to a byte would be 24, so the value is clamped first.
    auto byte = [](float f) { return uint8_t(std::clamp(std::lround(f), 0l, 255l)); };
    n.setColor({byte(v[0]), byte(v[1]), byte(v[2]), n.color().a});
}

class Jump : public Change<2> {
public:
    Jump(float seconds, Point way, float height, int jumps)
        : Change(seconds, placeOf, setPlace, {way.x, way.y}, true), height(height),
          jumps(std::max(jumps, 1)) {}

protected:
    // A parabola on y, added to the straight way. With 2 jumps of height 100, done 0.25 gives one
    // = 0.5 and adds 100; done 0.5 gives one = 0 and adds nothing.
    double arc(double done, size_t i) override {
        double one = std::fmod(done * jumps, 1.);
        return i == 1 ? height * 4 * one * (1 - one) : 0;
    }

private:
    float height;
    int jumps;
};

// Appears: a node that is fully there already starts from nothing.
class FadeIn : public Change<1> {
public:
    explicit FadeIn(float seconds) : Change(seconds, opacityOf, setOpacity, {255}) {}

protected:
    void begin() override {
        // Must come before Change::begin, which takes the present opacity as the start.
        if (target->opacity() == 255) target->setOpacity(0);
        Change::begin();
    }
};

class Turn : public Change<2> {
public:
    Turn(float seconds, float degrees) : Change(seconds, turnOf, setTurn, {degrees, degrees}) {}

protected:
    void begin() override {
        Change::begin();
        // Brings the way into -180 to 180. From 350 to 10 it is -340, which becomes 20; the turn
        // runs up towards 370 and ends on the goal 10, the same angle.
        for (float& w : way) w = std::remainder(w, 360.f);
    }
};

class Show : public Span {
public:
    explicit Show(bool visible) : Span(0), visible(visible) {}
    void to(double) override { target->setVisible(visible); }

private:
    bool visible;
};

class Animate : public Span {
public:
    explicit Animate(Animation* animation)
        : Span(animation->count() * animation->delay()), animation(animation) {}

protected:
    void begin() override { shown = -1; }
    void to(double seconds) override {
        // With 4 frames of 0.1 seconds, 0.25 gives int(2.5) = 2. The end gives 4, which the clamp
        // brings back to the last frame, 3.
        int count = animation->count(), now = std::clamp(int(part(seconds) * count), 0, count - 1);
        auto* sprite = dynamic_cast<Sprite*>(target);
        if (!sprite || !count) return;
        if (now != std::exchange(shown, now))
            sprite->setTexture(animation->frames[now].texture, animation->frames[now].rect);
    }

private:
    Ptr<Animation> animation;
    int shown = -1;
};

// --- actions of actions ---

class Group : public Span {
public:
    Group(double seconds, Spans parts) : Span(seconds), parts(std::move(parts)) {}
    // Parts check their own cancelled flag in goTo, so each has to be told.
    void cancel() override {
        Span::cancel();
        for (auto& part : parts) part->cancel();
    }

protected:
    void begin() override {
        for (auto& part : parts) part->start(target);
    }
    Spans parts;
};

double sum(const Spans& parts) {
    double all = 0;
    for (auto& part : parts) all += part->seconds();
    return all;
}
double longest(const Spans& parts) {
    double most = 0;
    for (auto& part : parts) most = std::max(most, part->seconds());
    return most;
}

class Sequence : public Group {
public:
    explicit Sequence(const Spans& parts) : Group(sum(parts), parts) {}

protected:
    void begin() override {
        Group::begin();
        at = 0;
        since = 0;
    }
    // Several parts can finish in one call: with parts of 1, 0 and 2 seconds, 1.5 completes the
    // first, runs the second and gives the third 0.5. Finished parts are not gone back to when an
    // easing turns the time back.
    void to(double seconds) override {
        while (at < parts.size() && !cancelled) {
            Ptr<Span> now = parts[at];
            double local = seconds - since;
            // The last part goes on, so that an easing can reach past the end.
            if (local < now->seconds() || at + 1 == parts.size()) return now->goTo(local);
            since += now->seconds();
            ++at;
            now->goTo(now->seconds());
        }
    }

private:
    size_t at = 0;
    double since = 0;
};

class Together : public Group {
public:
    explicit Together(const Spans& parts) : Group(longest(parts), parts) {}

protected:
    void begin() override {
        Group::begin();
        over.assign(parts.size(), false);
    }
    void to(double seconds) override {
        for (size_t i = 0; i < parts.size() && !cancelled; ++i) {
            Ptr<Span> now = parts[i];
            // A part as long as the group follows every moment, past the ends too. A shorter one
            // is left alone once over, so it no longer overrides other changes: with parts of 1
            // and 3 seconds, 1.2 gives the first 1 and marks it.
            bool whole = now->seconds() == length && length > 0;
            if (whole)
                now->goTo(seconds);
            else if (!over[i]) {
                over[i] = seconds >= now->seconds();
                now->goTo(std::min(seconds, now->seconds()));
            }
        }
    }

private:
    std::vector<bool> over;
};

class Repeat : public Group {
public:
    // Infinity times 0 is not a number, so a round without length has its own cases.
    Repeat(double times, Span* round)
        : Group(round->seconds()   ? times * round->seconds()
                : times == endless ? endless
                                   : 0,
                {round}),
          times(times) {}

protected:
    void begin() override {
        Group::begin();
        done = 0;
    }
    void to(double seconds) override {
        Ptr<Span> round = parts[0];
        for (;;) {
            // For 3 rounds of 0.5 seconds, 1.2 finishes two rounds and gives the third 0.2.
            double local = seconds - done * round->seconds();
            if (cancelled || done >= times) return;
            if (local < round->seconds()) return round->goTo(local);
            ++done;
            round->goTo(round->seconds());
            // The rewound round begins anew from the node as it now is, so ways by a distance go
            // on from there.
            if (done < times && !cancelled) round->start(target);
            // Rounds of no length use up no time, so without this return an endless repetition
            // would never leave the loop.
            if (!round->seconds() && times == endless) return; // once a step
        }
    }

private:
    double times, done = 0;
};

class Ease : public Group {
public:
    using Pace = double (*)(double part);
    Ease(Span* inner, Pace pace) : Group(inner->seconds(), {inner}), pace(pace) {}

protected:
    void to(double seconds) override {
        // Both ends are handed on unpaced, so the inner action lands exactly on them. So is an
        // endless time, of which no part can be worked out.
        bool between = seconds > 0 && seconds < length && length != endless;
        parts[0]->goTo(between ? pace(part(seconds)) * length : seconds);
    }

private:
    Pace pace;
};

constexpr double overshoot = 1.70158;
double backIn(double t) { return t * t * ((overshoot + 1) * t - overshoot); }
double backOut(double t) { return 1 - backIn(1 - t); }
double sineIn(double t) { return 1 - std::cos(t * M_PI / 2); }
double sineOut(double t) { return std::sin(t * M_PI / 2); }

Action* eased(Action* inner, Ease::Pace pace) {
    auto* span = dynamic_cast<Span*>(inner);
    return span ? fresh<Ease>(span, pace) : nullptr;
}
Action* repeated(double n, Action* round) {
    auto* span = dynamic_cast<Span*>(round);
    return span ? fresh<Repeat>(n, span) : nullptr;
}

} // namespace

namespace act {

Action* wait(float seconds) { return fresh<Wait>(seconds); }
Action* call(std::function<void()> what) { return fresh<Call>(std::move(what)); }
Action* seq(std::vector<Action*> steps) { return fresh<Sequence>(spansOf(steps)); }
Action* both(std::vector<Action*> parts) { return fresh<Together>(spansOf(parts)); }
Action* times(int n, Action* round) { return repeated(std::max(n, 0), round); }
Action* forever(Action* round) { return repeated(endless, round); }

Action* fadeIn(float seconds) { return fresh<FadeIn>(seconds); }
Action* fadeOut(float seconds) { return fadeTo(seconds, 0); }
Action* fadeTo(float seconds, int opacity) {
    return fresh<Change<1>>(seconds, opacityOf, setOpacity, One{float(opacity)});
}
Action* tintTo(float seconds, Color c) {
    return fresh<Change<3>>(seconds, tintOf, setTint, Three{float(c.r), float(c.g), float(c.b)});
}
Action* moveTo(float seconds, Point place) {
    return fresh<Change<2>>(seconds, placeOf, setPlace, Two{place.x, place.y});
}
Action* moveBy(float seconds, Point way) {
    return fresh<Change<2>>(seconds, placeOf, setPlace, Two{way.x, way.y}, true);
}
Action* scaleTo(float seconds, float scale) { return scaleTo(seconds, scale, scale); }
Action* scaleTo(float seconds, float x, float y) {
    return fresh<Change<2>>(seconds, scaleOf, setScale, Two{x, y});
}
Action* rotateTo(float seconds, float degrees) { return fresh<Turn>(seconds, degrees); }
Action* rotateBy(float seconds, float degrees) {
    return fresh<Change<2>>(seconds, turnOf, setTurn, Two{degrees, degrees}, true);
}
Action* jumpBy(float seconds, Point way, float height, int jumps) {
    return fresh<Jump>(seconds, way, height, jumps);
}
Action* animate(Animation* animation) { return animation ? fresh<Animate>(animation) : nullptr; }
Action* show() { return fresh<Show>(true); }
Action* hide() { return fresh<Show>(false); }

// The bare name would find the function of act, which takes an action; eng:: picks the pace.
Action* sineIn(Action* inner) { return eased(inner, eng::sineIn); }
Action* sineOut(Action* inner) { return eased(inner, eng::sineOut); }
Action* backIn(Action* inner) { return eased(inner, eng::backIn); }
Action* backOut(Action* inner) { return eased(inner, eng::backOut); }

} // namespace act
} // namespace eng
