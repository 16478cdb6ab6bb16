/*
 * Checks the object pools: reuse, hooks, limits, clearing, handles, and the kinds that choose by
 * size, sound or thread. Thing counts its living instances and the calls of its hooks, so a test
 * sees whether an object was reused, kept or destroyed. The living count is shared by the whole
 * process, so a test has to leave none behind or later ones fail.
 */
#include <gtest/gtest.h>

#include "common/pools/ByteArrayPool.h"
#include "common/pools/ConditionalObjectPool.h"
#include "common/pools/PoolActions.h"
#include "common/pools/Pooled.h"
#include "common/spare/PoolBuffer.h"
#include "environment/AudioSourceDataPool.h"
#include "frame/DebugVantor.h"
#include "shared/util/Errors.h"

using namespace Vantor;
using Pool::ObjectPool;

namespace {

struct Thing : Pool::IConditionalObject {
    static inline int alive = 0;
    int value = 0, initialized = 0, got = 0, put = 0;
    explicit Thing(int value = 0) : value(value) { alive++; }
    ~Thing() override { alive--; }
    int GetConditionalValue() const override { return value; }
    void OnPoolInitialize() override { initialized++; }
    void OnGetFromPool() override { got++; }
    void OnPutToPool() override {
        put++;
        // A negative value makes the return fail, after put has been counted.
        if (value < 0) throw std::runtime_error("can't be reset");
    }
};

ObjectPool<Thing> MakePool(int maximum, bool overflow) {
    return ObjectPool<Thing>(0, maximum, std::make_unique<Cubora::NonGOActions<Thing>>(), overflow);
}

int PutMany(ObjectPool<Thing>& pool, int count) {
    std::vector<Thing*> taken;
    // Takes them all before giving one back; otherwise the same object would go round and the pool
    // would hold just one.
    for (int i = 0; i < count; i++) taken.push_back(pool.Get());
    for (Thing* thing : taken) pool.Put(thing);
    return pool.Count();
}

}  // namespace

TEST(Pools, ObjectsGoRoundWithTheirHooks) {
    auto pool = MakePool(1, true);
    EXPECT_EQ(pool.Count(), 0);
    Thing* thing = pool.Get();
    pool.Put(thing);
    pool.Put(thing);  // already back
    EXPECT_EQ(pool.Count(), 1);
    EXPECT_EQ(pool.Get(), thing);
    // Made ready once, handed out twice and taken back once, as the second Put is ignored.
    EXPECT_EQ((std::array{thing->initialized, thing->got, thing->put}), (std::array{1, 2, 1}));
    // Goes back so that it doesn't outlive the pool.
    pool.Put(thing);
}

TEST(Pools, AHandleEndsWithItsObjectsTurn) {
    auto pool = MakePool(1, true);
    Thing* thing = pool.Get();
    // The handle remembers this turn, not just the address.
    const Pool::Pooled<Thing> first = thing;
    const std::unordered_set<Pool::Pooled<Thing>> kept{first};
    EXPECT_EQ(first.Get(), thing);
    pool.Put(thing);
    // The same address has to come back, or the handles below would differ for the wrong reason.
    ASSERT_EQ(pool.Get(), thing);
    const Pool::Pooled<Thing> second = thing;
    EXPECT_THROW(first->value++, Engine::MissingObject);
    // The ended handle is still found in the set, so its hash and equality must not depend on the
    // object being out. The new one is unequal despite the same address.
    EXPECT_TRUE(second && kept.contains(first) && !kept.contains(second));
    pool.Clear();
    // Coming back after Clear destroys the object, which ends the handle.
    pool.Put(thing);
    EXPECT_FALSE(second) << "the object is destroyed";
}

TEST(Pools, FullOnesMakeRoomInBatches) {
    struct Case {
        int maximum, returned, left;
    };
    // The last return meets a full pool. With 40 idle, 32 are destroyed along with the returned
    // one and 8 are left; 33 leave 1. A pool of 10 has less than such a batch, so just the
    // returned one goes.
    for (Case c : {Case{10, 11, 10}, Case{40, 41, 8}, Case{33, 34, 1}}) {
        auto pool = MakePool(c.maximum, false);
        EXPECT_EQ(PutMany(pool, c.returned), c.left);
        EXPECT_EQ(Thing::alive, c.left) << "the returned one is destroyed too";
        pool.Resize(0);
        EXPECT_EQ(Thing::alive, 0);
    }
}

TEST(Pools, OnlyOverflowAllowsAStartBeyondTheMaximum) {
    auto make = [](bool overflow) {
        // A start of 10 is above the maximum of 5, which throws unless overflow is allowed.
        return ObjectPool<Thing>(10, 5, std::make_unique<Cubora::NonGOActions<Thing>>(), overflow);
    };
    EXPECT_THROW(make(false), Orbweave::ArgumentError);
    auto pool = make(true);
    EXPECT_EQ(Thing::alive, 0) << "nothing is made beforehand";
    EXPECT_EQ(PutMany(pool, 7), 7);
    // With overflow the maximum doesn't bind: 7 were kept above 5, and a lower limit removes none.
    pool.Resize(1);
    EXPECT_EQ(pool.Count(), 7);
}

TEST(Pools, WhatCantBeResetIsNeverHandedOutAgain) {
    // A static setting, which stays after this test.
    Cubora::DebugVantor::Level = Cubora::DebugVantor::LogLevel::Errors;
    auto pool = MakePool(10, true);
    Thing* broken = pool.Get();
    broken->value = -1;
    // The hook throws, but Put doesn't pass it on. The object isn't kept as idle, and it is
    // destroyed all the same.
    pool.Put(broken);
    EXPECT_EQ(pool.Count(), 0);
    pool.Clear();
    EXPECT_EQ(Thing::alive, 0);
}

TEST(Pools, ClearedOnesDestroyWhatComesBack) {
    auto pool = MakePool(10, true);
    Thing* out = pool.Get();
    PutMany(pool, 3);
    pool.Clear();
    // The three idle ones are gone, while the one still out lives until it is returned.
    EXPECT_EQ(Thing::alive, 1);
    pool.Put(out);
    EXPECT_EQ(Thing::alive, 0);
    // A cleared pool still hands out objects but keeps none.
    pool.Put(pool.Get());
    EXPECT_EQ(pool.Count(), 0);
}

TEST(Pools, TheSmallestLargeEnoughIsHandedOut) {
    Pool::ConditionalObjectPool<Thing> pool([] { return new Thing; });
    Thing *a = new Thing(100), *b = new Thing(200), *c = new Thing(300), *d = new Thing(100);
    for (Thing* thing : {a, b, c, d}) pool.Put(thing);
    EXPECT_EQ(pool.Get(150), b);
    EXPECT_EQ(pool.Get(50), d) << "the latest among equals";
    // Nothing reaches 400, so the smallest left is given: a with 100, rather than c with 300.
    EXPECT_EQ(pool.Get(400), a) << "else the smallest";
    EXPECT_EQ(pool.TotalCount(), 1);
    for (Thing* thing : {a, b, d}) pool.Put(thing);
    pool.Clear();
    // After Clear the pool gives null and doesn't turn to its factory.
    EXPECT_EQ(pool.Get(1), nullptr);
    EXPECT_EQ(Thing::alive, 0);
}

TEST(Pools, ByteArraysAreTheFirstThatFit) {
    Cubora::ByteArrayPool pool(4, 409600);
    std::vector<Cubora::ByteArray*> taken;
    auto take = [&](int size) { return taken.emplace_back(pool.Get(size)); };
    // A negative size stands for the pool's full length.
    EXPECT_EQ(take(-1)->Length(), 409600u);
    auto *large = pool.Get(131072), *small = pool.Get(4096);
    pool.Put(large);
    pool.Put(small);
    // Neither idle array is long enough, so a new one of exactly this length is made.
    EXPECT_EQ(take(200000)->Length(), 200000u);
    // Small would fit exactly, but large went back first and is taken.
    EXPECT_EQ(take(4096), large);
    // Just small is idle now, and its 4096 bytes are too few.
    EXPECT_EQ(take(5000)->Length(), 5000u);
    EXPECT_EQ((std::array{small->CompareTo(*large), small->CompareTo(*small), large->CompareTo(*small)}),
              (std::array{-1, 0, 1}));
    for (auto* array : taken) pool.Put(array);
}

TEST(Pools, SoundSourcesStayWithTheirSound) {
    struct Source : Cubora::AudioSourceData {
        Source() : AudioSourceData(nullptr) {}
        // The pool finds a source by this id, which play sets after each Get.
        std::string_view Id() const override { return played; }
        std::string played;
    };
    Cubora::AudioSourceDataPool pool(0, 0, std::make_unique<Cubora::NonGOActions<Source>>(), true);
    auto play = [&](const char* sound) {
        // The cast holds because the pool's actions below create nothing but Source.
        auto* source = static_cast<Source*>(pool.Get(sound));
        source->played = sound;
        return source;
    };
    Source *moo = play("Moo"), *oink = play("Oink");
    pool.Put(moo);
    pool.Put(oink);
    Source* bark = play("Bark");
    // Neither idle source belongs to Bark, so a new one is made and the two stay for their own
    // sounds.
    EXPECT_EQ(pool.Count(), 2);
    EXPECT_EQ(play("Moo"), moo);
    pool.Put(moo);
    pool.Put(bark);
}

TEST(Pools, ABufferParksObjectsForTheirThread) {
    Thing own, foreign, unused;
    // Gives foreign the id of another thread. It can't equal this thread's, which is still
    // running, even though the other has ended.
    std::thread other([&] { foreign.PoolThread = std::this_thread::get_id(); });
    other.join();
    const auto here = own.PoolThread = std::this_thread::get_id();
    std::vector<Thing*> extracted;
    Pool::PoolBuffer<Thing> buffer([&](Thing* thing) {
        extracted.push_back(thing);
        // While objects are being extracted nothing is parked again, or the same one would go
        // round without end.
        EXPECT_FALSE(buffer.InsertToBuffer(here, thing));
    });
    EXPECT_FALSE(buffer.InsertToBuffer(here, &own));
    // It belongs to no thread yet, so there is none to park it for. False leaves the object with
    // the caller.
    EXPECT_FALSE(buffer.InsertToBuffer(here, &unused));
    EXPECT_TRUE(buffer.InsertToBuffer(here, &foreign));
    // This thread has nothing parked, the other gets its object once, and a second call finds the
    // buffer empty.
    for (auto thread : {here, foreign.PoolThread, foreign.PoolThread}) buffer.ExtractFromBuffer(thread);
    EXPECT_EQ(extracted, std::vector{&foreign});
}
