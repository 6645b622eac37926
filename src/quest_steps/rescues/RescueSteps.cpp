/*
 * Runs the two rescues whose captive is a passenger, and registers these and the short one with
 * the factory. CaptiveRescue supplies the fight, the freeing and the passenger core; each kind's
 * Run calls FightAndFree first and then continues with a walk or a drive. Status comes from
 * _status, or from the passenger core during boarding. Unlike the short rescue, the drive can fail
 * the step.
 */
#include "activities/battle_areas/BattleAreaFlowService.h"
#include "navigation/guidance/NavigationService.h"
#include "quest_steps/Kinds.h"
#include "quest_steps/passengers/PassengerSitInCarCore.h"
#include "quest_steps/passengers/ReleaseQuestCar.h"
#include "quest_steps/rescues/KillBanditsAndRescueShort.h"
#include "quest_steps/travel/GoToPoint.h"
#include "quest_steps/travel/TutorialSpawnCar.h"
#include "quests/hud/QuestViewModel.h"
#include "quests/steps/SegmentFactory.h"
#include "transport/spawning/PlayerManualSpawnCarService.h"

namespace Vantor {

namespace {

// A rescue whose captive is a passenger: the fight and the freeing. The two kinds below go on from there.
template <class C> class CaptiveRescue : public Segment<C>, public IQuestsViewHandler, public IDebugSkip {
public:
    using Segment<C>::Segment;

    // Members of the base are reached through this->, because the base depends on the template
    // parameter and its names are not found otherwise.
    QuestStatus GetStatus() const override { return _isBoarding ? _passengerCore->ResultStatus : this->_status; }

    // Stops the routines before the core they use is dropped. Derived classes that still need the
    // core or the final status must act before they call this.
    void Stop() override {
        this->StopRoutines();
        if (_passengerCore) _passengerCore->Stop();
        _passengerCore = nullptr;
        _isBoarding = false;
        this->_status = QuestStatus::Standby;
    }

    std::string_view GetQuestAnnouncerText() const override { return this->_config.Title; }

protected:
    // Spawns the captive before the fight, so that Passenger() is there to be marked and untied
    // afterwards.
    Routine FightAndFree(std::string segmentId, std::string transportId) {
        const C& config = this->_config;
        const SegmentContext& context = this->_context;
        _passengerCore = Make<PassengerSitInCarCore>(config.FollowerConfig, context.Layer, context.Type, transportId);
        _passengerCore->RespawnCaptive();
        co_await FightForCaptiveRoutine(segmentId, context);

        Character& captive = *_passengerCore->Passenger();
        auto& navigation = Services::Get<NavigationService>();
        Undo pointer = KeepRescuePointer(navigation.InstantiateObjectPointer(context.Layer, context.Type, captive.HealthBarParent(), 0));
        // The stick stays with the player here, unlike in the short rescue.
        co_await UntieCaptiveRoutine(captive, context, config.FreeDistance, false);
        _passengerCore->SetFree();
        context.Model->QuestText = config.SaveTitle;
        // Removed by hand, so that the pointer does not stay for the extra second.
        pointer.Now();
        co_await Seconds(1);
    }

    Own<PassengerSitInCarCore> _passengerCore;
    bool _isBoarding = false; // the captive and the player get into the car
};

// The freed captive walks away.
class KillBanditsAndRescueSimple final : public CaptiveRescue<KillBanditsAndRescueSimpleConfig> {
public:
    using CaptiveRescue::CaptiveRescue;

    void Start() override { Play(Run()); }

    void Stop() override {
        // Must come before the base's Stop, which resets the status and drops the core. After a
        // completed step the captive stays for the configured delay; otherwise the base removes
        // the core at once.
        if (_status == QuestStatus::Completed) _passengerCore->NpcDestroy(_config.FollowerConfig.RemovePassengerDelayOnPoint);
        CaptiveRescue::Stop();
    }

    // Saves only the fight as completed. The freeing and the walk are not skipped.
    void DebugSkip() override { BattleAreaFlowService::SaveAsCompleted(_config.ActivityId); }

private:
    Routine Run() {
        co_await FightAndFree(_config.ActivityId, {});
        if (_config.HasDialog) co_await CaptiveDialogRoutine(CaptiveDialog::Of(_config));
        // The walk is not awaited: the step completes a second later, wherever the captive is by
        // then.
        _passengerCore->RunToThePoint(_config.FinalPosition, _config.FinalRotation);
        co_await Seconds(1);
        _status = QuestStatus::Completed;
    }
};

// The player drives the freed captive away, in a quest car or in the player's own car.
class KillBanditsAndRescue final : public CaptiveRescue<KillBanditsAndRescueConfig> {
public:
    using CaptiveRescue::CaptiveRescue;

    void Start() override { Play(Run()); }

    void Stop() override {
        CaptiveRescue::Stop();
        // _sitInQuestCar is used only by the quest car variant, so only that one has something to
        // stop.
        if (!_config.NeedCallTransport) _sitInQuestCar->Stop(_config.TransportId);
        if (_driveCore) _driveCore->Stop();
        _driveCore = nullptr;
    }

    void DebugSkip() override { BattleAreaFlowService::SaveAsCompleted(_config.Id); }

private:
    Routine Run() {
        bool isOwnCar = _config.NeedCallTransport;
        co_await FightAndFree(_config.Id, isOwnCar ? std::string() : _config.TransportId);
        if (isOwnCar) _ownCar->DestroyPlayerCar();
        if (_config.HasDialog) co_await CaptiveDialogRoutine(CaptiveDialog::Of(_config));

        // This changes in the frame in which the boarding ends, so the core's Completed never reaches the quest line.
        _isBoarding = true;
        co_await (isOwnCar ? BoardOwnCar() : BoardQuestCar());
        // Leaves _isBoarding set on purpose: GetStatus goes on reading Failed from the passenger
        // core, as _status was not changed.
        if (_passengerCore->ResultStatus == QuestStatus::Failed) co_return;
        _isBoarding = false;

        Quaternion rotation = FromEuler(_config.BringRotation);
        bool exits = _config.ExitFromCarOnComplete;
        if (isOwnCar)
            _driveCore = Make<GoToPointByCarCore>(*_car, _context.Layer, _context.Type, _config.BringPoint, rotation, exits);
        else
            _driveCore =
                Make<GoToPointByQuestCarCore>(_config.TransportId, _context.Layer, _context.Type, _config.BringPoint, rotation, exits);
        // Both variants are driven through the base pointer, so the result is handled the same way
        // for either car.
        co_await _driveCore->GoToRoutine();
        StopRescueActivity(_context, _config.ActivityId);

        if (_driveCore->ResultStatus == QuestStatus::Failed) {
            // Nobody gets out after a failed drive: the captive is removed first, and then the
            // quest car is released.
            _passengerCore->NpcDestroy();
            if (!isOwnCar) ReleaseQuestCar(_config.TransportId);
            _status = QuestStatus::Failed;
            co_return;
        }
        // Starts the getting out; Passenger() turns null when it is over, and only then does the
        // step complete.
        _passengerCore->RunOutCar(_car.Get());
        while (_passengerCore->Passenger()) co_await NextFrame();
        _status = QuestStatus::Completed;
    }

    // The player sits down first. Only then is the captive sent to the car that the inner step has
    // found.
    Routine BoardQuestCar() {
        co_await _sitInQuestCar->WaitTillPlayerSitQuestCar(_config.TransportId, false, false);
        _car = _sitInQuestCar->QuestCar;
        co_await _passengerCore->RunToQuestCar(_car);
    }

    // The player keeps control here, because calling a car needs it. If the car finds no room to spawn, the call is asked for again.
    Routine BoardOwnCar() {
        constexpr float longestCall = 1; // s
        GoToPointConfig walk;
        walk.Position = _config.RescuePosition;
        co_await RunInnerStep<GoToPoint>(walk);
        do co_await RunInnerStep<TutorialSpawnCar>({});
        while (!co_await UntilWithin(longestCall, [this] { return _ownCar->Car() != nullptr; }));
        co_await Seconds(0.1f);

        _car = _ownCar->Car();
        if (_car) _passengerCore->SitInTargetCar(*_car);
        co_await _passengerCore->RunToCar(_car);
    }

    // Plays another step inside this one and returns when it reports Completed. A failure of the
    // inner step would not end the wait.
    template <class Step> Routine RunInnerStep(typename Step::Config config) {
        Own<Step> step = Make<Step>(config, _context);
        step->Init();
        step->Start();
        // Declared after the step, so it runs before the step is destroyed, both on completion and
        // when the outer routine is stopped.
        Undo stops([&step] { step->Stop(); });
        while (step->GetStatus() != QuestStatus::Completed) co_await NextFrame();
    }

    Uses<PlayerManualSpawnCarService> _ownCar;
    Own<SitInQuestCarStep> _sitInQuestCar = Make<SitInQuestCarStep>(_context.Layer, _context.Type);
    Own<GoToPointByCarCore> _driveCore;
    Ref<Car> _car;
};

} // namespace

void AddRescueSteps() { AddSegments<KillBanditsAndRescue, KillBanditsAndRescueShort, KillBanditsAndRescueSimple>(); }

} // namespace Vantor
