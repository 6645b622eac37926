/*
 * Checks the object pools: what they hand out, what they take back and what they do with objects
 * they do not know. The small components here record their calls or count how often they are made,
 * so a test can tell a reused object from a new one. Each test takes objects, gives them back and
 * asks again, comparing addresses. The pool system and the storage are woken by hand through
 * OnAwake before use.
 */
#include "core/pools/DictionaryComponentPool.h"
#include "core/pools/PoolSystem.h"
#include "core/pools/SceneObjectPool.h"
#include "core/pools/SceneObjectPoolService.h"
#include "platform/base/Log.h"
#include "platform/content/Content.h"
#include "platform/data/Describe.h"
#include "platform/frame/Frame.h"
#include "platform/view/ParticleEffect.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

using namespace Vantor;
using testing::ElementsAre;

namespace {

std::vector<std::string> calls;

struct Spark : Component, IPoolable {
    void Spawn() override { calls.push_back(IsActiveSelf() ? "spawn, on" : "spawn, off"); }

    void Despawn() override { calls.push_back(IsActiveSelf() ? "despawn, on" : "despawn, off"); }

    static void Describe(Describer<Spark>&) {}
};

struct Flame : Spark {
    static void Describe(Describer<Flame>&) {}
};

TEST(PoolSystemTest, HandsOutTheOldestThatIsFree) {
    AddKinds<Component, PoolSystem, Spark, Flame>();
    ASSERT_TRUE(Content::Read("templates/fire.txt", R"(
{name: spark, Spark: {}}
{name: flame, Flame: {}}
{name: pools, PoolSystem: {data: [{ToPool: spark, PrefireAmount: 3}, {ToPool: flame}]}}
)")
            .Texts()
            .empty());
    auto& pools = Clone(Content::Get<PoolSystem>("pools"));
    const auto &spark = Content::Get<Spark>("spark"), &flame = Content::Get<Spark>("flame");
    calls.clear();
    // Prefiring must not reach Spawn or Despawn: the list expected further down starts with the
    // four spawns made by the test.
    pools.OnAwake();

    std::vector<Object*> sparks;
    // Three sparks are prefired, so the fourth is made on demand. Numbering starts at 0, which
    // gives it the name "spark 3".
    for (int i = 0; i < 4; ++i) sparks.push_back(&pools.Spawn(spark)->GetObject());
    EXPECT_EQ(sparks[3]->Name(), "spark 3");
    EXPECT_EQ(sparks[3]->Parent()->Name(), "[POOL: spark]");
    // Such a reference belongs to one use of the object and turns empty once that object is
    // despawned.
    PoolRef<Spark> first(sparks[1]->Get<Spark>()), second(sparks[2]->Get<Spark>());
    pools.Despawn(*sparks[1]);
    EXPECT_FALSE(first.Get());
    EXPECT_TRUE(second.Get());
    pools.Despawn(*sparks[0]);
    // Two sparks are free by now. The one earlier in the pool is handed out, although sparks[1]
    // came back first.
    EXPECT_EQ(&pools.Spawn(spark.GetObject()), sparks[0]);
    EXPECT_THAT(calls, ElementsAre("spawn, on", "spawn, on", "spawn, on", "spawn, on", "despawn, on", "despawn, on", "spawn, on"));
    EXPECT_EQ(pools.Spawn(flame), nullptr); // the class must match exactly

    Object& placed = Object::Create("placed");
    placed.Add<Spark>();
    placed.Add<NonPoolObject>();
    App::RunFrame();
    EXPECT_EQ(calls.size(), 9u);
    // An object that no pool made is still told to despawn while it is on, but is then destroyed
    // instead of kept.
    pools.Despawn(placed);
    EXPECT_TRUE(placed.IsGone());
    EXPECT_EQ(calls.back(), "despawn, on");
}

struct Coin : Component, IPooled<Coin> {
    void SetPool(ObjectPool<Coin>& pool) override { _pool = &pool; }

    // Needs SetPool to have been called before, as the coin returns itself through that pointer.
    void Release() override { _pool->Release(*this); }

    void OnCreate() override { ++Made; }

    void OnRelease() override { SetActive(false); }

    void OnGet() override { SetActive(true); }

    static inline int Made = 0;
    ObjectPool<Coin>* _pool = nullptr;
};

TEST(DictionaryComponentPoolTest, KeepsSoManyOfEachTemplate) {
    Coin &gold = Object::CreateOutside("gold").Add<Coin>(), &silver = Object::CreateOutside("silver").Add<Coin>();
    DictionaryComponentPool<Coin> pools(10, 40);
    std::vector<Coin*> coins;
    for (int i = 0; i < 41; ++i) coins.push_back(&pools.Get(gold, {1, 2, 3}, {}));
    EXPECT_EQ(coins[5]->GetObject().Position(), Vector3(1, 2, 3));
    for (Coin* coin : coins) coin->Release();
    coins[0]->Release(); // a second release is ignored
    // The pool keeps 40 free coins for a template, so the 41st to come back is destroyed.
    EXPECT_TRUE(coins[40]->IsGone());
    // The last coin kept is the first out again.
    EXPECT_EQ(&pools.Get(gold, {}, {}), coins[39]);
    EXPECT_EQ(pools.Get(silver, {}, {}).GetObject().Name(), "silver");
    // 41 gold coins and one silver; the gold coin fetched last was reused and adds nothing.
    EXPECT_EQ(Coin::Made, 42);
}

class SceneObjectPoolTest : public testing::Test {
protected:
    SceneObjectPoolTest() {
        Services::Register<CoroutineHost>(Object::Create("host").Add<CoroutineHost>(), ServiceLifetime::Gameplay);
        _storage.OnAwake();
        _puddle.SetLocalPosition({0, 1, 0});
    }

    SceneObjectPoolStorage _storage;
    Object& _puddle = Object::CreateOutside("puddle");
};

TEST_F(SceneObjectPoolTest, GivesBackTheSameObject) {
    Object &car = Object::Create("car"), &puddle = _storage.Pop(_puddle, {5, 0, 0}, AngleAxis(90, WorldUp));
    _storage.Push(puddle);
    EXPECT_FALSE(puddle.IsActiveSelf());
    EXPECT_THROW(_storage.Push(puddle), InvalidOperation);
    EXPECT_THROW(_storage.Push(car), InvalidOperation);

    car.SetPosition({10, 0, 0});
    // Popped for an object, the puddle lands at that object's position plus the template's own
    // local offset: (10, 0, 0) and (0, 1, 0) give (10, 1, 0). The turn from its first use must be
    // gone.
    EXPECT_EQ(&_storage.Pop(_puddle, car), &puddle);
    EXPECT_EQ(puddle.Position(), Vector3(10, 1, 0));
    EXPECT_EQ(puddle.Rotation(), Quaternion());
    EXPECT_TRUE(puddle.IsActiveInTree());
    EXPECT_NE(&_storage.Pop(_puddle, car), &puddle);
    _storage.Push(puddle);
    // Popped at a place, it stands exactly there without the template's offset, and no parent is
    // left over from the car.
    EXPECT_EQ(&_storage.Pop(_puddle, {7, 0, 0}, {}), &puddle);
    EXPECT_EQ(puddle.Position(), Vector3(7, 0, 0));
    EXPECT_EQ(puddle.Parent(), nullptr);
}

TEST_F(SceneObjectPoolTest, AnEffectMayDieOutFirst) {
    Object& plain = _storage.Pop(_puddle, {}, {});
    // Without a particle effect there is nothing to wait for, so the object is switched off at
    // once.
    _storage.PushParticleSystem(plain);
    EXPECT_FALSE(plain.IsActiveSelf());

    AddKinds<Component, ParticleEffect>();
    auto& effect = _puddle.Add<ParticleEffect>();
    effect.Loops = true;
    effect.Lifetime = 0.5f;
    Object& lava = Clone(_puddle);
    Object &first = _storage.Pop(lava, {}, {}), &second = _storage.Pop(lava, {}, {});
    for (Object* puddle : {&first, &second}) puddle->Get<ParticleEffect>().Play();
    App::RunFrame();
    // The effect loops and would not end by itself. Pushing it must let it die out, and the object
    // stays on until then.
    _storage.PushParticleSystem(first);
    _storage.PushParticleSystem(second);
    // Destroyed while it is still dying out; the wait for it must cope with that and not disturb
    // the first one.
    second.Destroy();
    for (int i = 0; i < 20; ++i) App::RunFrame();
    EXPECT_TRUE(first.IsActiveSelf());
    for (int i = 0; i < 20; ++i) App::RunFrame();
    EXPECT_FALSE(first.IsActiveSelf());
}

TEST(SceneComponentPoolTest, OneForEachTemplate) {
    SceneObjectPoolService pools;
    const Coin& coin = Object::CreateOutside("coin").Add<Coin>();
    SceneComponentPool<Coin>& pool = pools.GetOrCreatePool(coin);
    EXPECT_EQ(&pools.GetOrCreatePool(coin), &pool);
    pool.Prewarm(1);
    Coin& first = pool.Get();
    // Only one coin was prewarmed, so the second request has to make another.
    EXPECT_NE(&pool.Get(), &first);
    pool.Return(first);
    EXPECT_FALSE(first.IsActiveSelf());
    EXPECT_EQ(&pool.Get(), &first);
}

} // namespace
