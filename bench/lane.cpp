// What the lane costs: a physics step beside the bare physics library with the same bodies, whole throws, and
// the line that predicts a throw.

#include <time.h>

#include <cstdio>
#include <memory>
#include <vector>

#include "engine/physics/body.h"
#include "engine/physics/bullet.h"
#include "engine/physics/layers.h"
#include "gameplay/lane_rig.h"
#include "gameplay/prediction/trajectory_physic_predictor.h"
#include "gameplay/prediction/trajectory_predictor_manager.h"

namespace {

constexpr float Step = 0.02f;
constexpr int MovingSteps = 50;    // from the hit until the last pins roll

double ThreadSeconds() {
    timespec now;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &now);
    return static_cast<double>(now.tv_sec) + static_cast<double>(now.tv_nsec) * 1e-9;
}

/// The bodies of the scene as they are now, in the library alone.
class BareWorld {
public:
    BareWorld() {
        _world.setGravity(btVector3(0, -9.81f, 0));
        for (const auto& scene : Scenes::Loaded())
            for (const auto& root : scene->Roots())
                for (const auto& body : root->FindAllBelow<Body>())
                    if (body->World()) Add(*body);
    }
    ~BareWorld() {
        for (const auto& body : _bodies) _world.removeRigidBody(body.get());
    }
    void Advance() { _world.stepSimulation(Step, 4, Step / 4); }

private:
    void Add(const Body& from) {
        _shapes.push_back(std::make_unique<Engine::ShapeSet>(from.Parts(), from.CenterOfMass()));
        btCollisionShape* shape = _shapes.back()->Whole();
        const bool isFree = from.MotionKind() == PhysicsBody::Motion::Dynamic;
        btVector3 inertia(0, 0, 0);
        if (isFree) shape->calculateLocalInertia(from.Mass(), inertia);
        if (isFree && from.InertiaTensor()) inertia = Engine::ToBullet(*from.InertiaTensor());

        auto body = std::make_unique<btRigidBody>(isFree ? from.Mass() : 0, nullptr, shape, inertia);
        body->setWorldTransform(
            btTransform(Engine::ToBullet(from.GetPose().Rotation), Engine::ToBullet(from.WorldCenterOfMass())));
        body->setInterpolationWorldTransform(body->getWorldTransform());
        body->setLinearVelocity(Engine::ToBullet(from.Velocity()));
        body->setAngularVelocity(Engine::ToBullet(from.AngularVelocity()));
        if (!from.Parts().empty() && from.Parts()[0].Material) {
            const PhysicsMaterial& surface = *from.Parts()[0].Material;
            body->setFriction(surface.Friction);
            body->setRestitution(surface.Bounciness);
            body->setRollingFriction(surface.RollingFriction);
        }
        _world.addRigidBody(body.get(), static_cast<int>(Layers::Mask(from.Layer())),
                            static_cast<int>(Layers::MeetingMask(from.Layer())));
        _bodies.push_back(std::move(body));
    }

    btDefaultCollisionConfiguration _config;
    btCollisionDispatcher _dispatcher{&_config};
    btDbvtBroadphase _broadphase;
    btSequentialImpulseConstraintSolver _solver;
    btDiscreteDynamicsWorld _world{&_dispatcher, &_broadphase, &_solver, &_config};
    std::vector<std::unique_ptr<Engine::ShapeSet>> _shapes;
    std::vector<std::unique_ptr<btRigidBody>> _bodies;
};

void MeasureSteps(LaneRig& rig) {
    double own = 0, bare = 0;
    constexpr int Throws = 60;
    for (int i = 0; i < Throws; ++i) {
        rig.Reset();
        rig.Roll(0.03f + 0.001f * i, 3, 6.5f);
        rig.RunSteps(6);

        const auto watcher = std::exchange(gContactProcessedCallback, nullptr);
        {
            BareWorld world;
            const double start = ThreadSeconds();
            for (int step = 0; step < MovingSteps; ++step) world.Advance();
            bare += ThreadSeconds() - start;
        }
        gContactProcessedCallback = watcher;

        const double start = ThreadSeconds();
        for (int step = 0; step < MovingSteps; ++step) PhysicsSpace::Main().Simulate(Step);
        own += ThreadSeconds() - start;
    }
    constexpr double PerStep = 1e3 / (Throws * MovingSteps);
    std::printf("step with ten pins in motion   %.3f ms, %.2f times the bare library (at most 1.3)\n", own * PerStep,
                own / bare);
}

void MeasureThrows(LaneRig& rig) {
    constexpr int Throws = 60;
    const double start = ThreadSeconds();
    for (int i = 0; i < Throws; ++i) {
        rig.Reset();
        rig.Launch({.X = 0.002f * i});
        rig.Settle();
    }
    std::printf("whole throws on one core       %.0f a second (at least 15)\n", Throws / (ThreadSeconds() - start));
}

struct SpinThrow : Game::IPredictorDataProvider {
    Vector3 GetLinearForce() override { return LaneRig::VelocityOf({}); }
    Vector3 GetAngularForce() override { return Game::Launch::Spin(40, LaneRig::Stats()); }
};

void MeasurePrediction(LaneRig& rig) {
    const auto manager = rig.Scene->TrajectoryPredictionManager;
    manager->LoadPhysics(Bind([] {}));
    rig.Game.RunUntil([&] { return manager->TrajectoryPredictor() != nullptr; }, 1);
    const auto predictor = manager->TrajectoryPredictor();
    predictor->SetTrackFriction(rig.Scene->TrackFriction.Lock());
    predictor->SetTargetObject(&rig.Ball->Host());
    predictor->DataProvider = Make<SpinThrow>();
    predictor->SetTracked(true);
    rig.Reset();

    constexpr int Predictions = 200;
    double spent = 0;
    for (int i = 0; i < 2 * Predictions; ++i) {    // it rests in every second frame
        predictor->RequestPrediction();
        const double start = ThreadSeconds();
        predictor->AfterUpdate();
        spent += ThreadSeconds() - start;
    }
    std::printf("predicted line                 %.2f ms (at most 2)\n", spent * 1e3 / Predictions);
}

}    // namespace

int main() {
    Engine::SetContentFolder(CONTENT_FOLDER);
    LaneRig rig;
    MeasureSteps(rig);
    MeasureThrows(rig);
    MeasurePrediction(rig);
}
