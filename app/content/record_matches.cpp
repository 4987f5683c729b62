#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <map>
#include <optional>
#include <random>
#include <set>
#include <thread>

#include "app/content/fame_context.h"
#include "app/content/opponent_gear.h"
#include "common/constants.h"
#include "common/game_parameters.h"
#include "engine/core/log.h"
#include "engine/core/main_thread.h"
#include "engine/platform/files.h"
#include "engine/render/screen.h"
#include "engine/scene/data_asset.h"
#include "engine/scene/runtime.h"
#include "engine/scene/scene.h"
#include "foundation/resources/resource_system.h"
#include "foundation/scheduling/mirren_schedule.h"
#include "gameplay/ball/ball.h"
#include "gameplay/ball/ball_select_content.h"
#include "gameplay/cameras/game_animations_state_controller.h"
#include "gameplay/events/gameplay_event_system.h"
#include "gameplay/physics/track_friction.h"
#include "gameplay/pins/pin_holder.h"
#include "gameplay/replay/replay_object_provider.h"
#include "gameplay/replay/replay_recorder.h"
#include "gameplay/slingshot/slingshot_content.h"
#include "gameplay/turn/turn_state_machine.h"
#include "match_flow/client_match_module.h"
#include "match_flow/scripted_players/scripted_bowler.h"
#include "match_rules/match_module.h"
#include "match_rules/records/match_data.h"
#include "match_rules/records/match_rewards.h"
#include "match_rules/records/player_components.h"
#include "match_rules/records/player_shared_model.h"
#include "match_rules/records/recorded_replay.h"
#include "match_rules/records/short_player_data.h"
#include "match_rules/stats_conversion_helper.h"
#include "model/configs/match/replay_selection.h"
#include "model/configs/match/rooms_config.h"
#include "model/progression/sponsors.h"
#include "network/data/config_system.h"
#include "network/data/entity_templates_holder.h"
#include "protocol/messages/cheats.h"
#include "protocol/messages/match.h"
#include "protocol/messages/match_completed.h"
#include "protocol/messages/profile.h"
#include "server/game_server.h"
#include "server/storage.h"
#include "server/world.h"

/// Bowls whole matches by itself, on the real lane with the real slingshot and against the real server, until each room
/// has an opponent for each band of scores (content/configs/ReplayGameOptions.json), and keeps them below
/// content/server/recorded_matches. Where there is one already, his throws stay, and he gets name, face and gear as
/// they are now, unless all are asked for anew: do so after a change of balls, pins or slingshot.
namespace {

namespace fs = std::filesystem;
using namespace Game;
using namespace Shared::Messages;
using namespace Shared::Messages::Models;
using Client::ConfigLocator;
using Client::Network::Handler::NetworkLayer;
using Core::TurnState;
using ReplayRecording::RecordedReplay;

struct Person {
    const char* Nick;
    const char* Avatar;
};
/// Whom players meet in each room, from the weakest to the strongest. What they wear and throw is in opponent_gear.cpp.
/// Neighbours look different, and nobody like a new player.
const std::map<std::int32_t, std::vector<Person>> People = {
    {1,
     {{"Ada Split", "avatar_2"},
      {"Bertie Spare", "avatar_6"},
      {"Dewey Lane", "avatar_3"},
      {"Hugo Rolls", "avatar_7"},
      {"Pia Gutter", "avatar_8"},
      {"Otis Wax", "avatar_6"},
      {"Rosa Foul", "avatar_5"},
      {"Sam Baker", "avatar_3"},
      {"Nell Kegler", "avatar_4"},
      {"Toni Approach", "avatar_2"},
      {"Basil Return", "avatar_7"},
      {"Lola Lofty", "avatar_8"},
      {"Rex Rental", "avatar_6"}}},
    {2,
     {{"Carla Hook", "avatar_5"},
      {"Gwen Pin", "avatar_2"},
      {"Jonas Waxman", "avatar_3"},
      {"Lena Arrow", "avatar_8"},
      {"Milo Curve", "avatar_6"},
      {"Tilda Deck", "avatar_4"},
      {"Wim Frame", "avatar_3"},
      {"Quinn Loft", "avatar_5"},
      {"Abe Backswing", "avatar_7"},
      {"Cleo Channel", "avatar_8"},
      {"Hank Handicap", "avatar_6"},
      {"Ines Inning", "avatar_2"},
      {"Joey Oilman", "avatar_3"}}},
    {3,
     {{"Edda Strike", "avatar_2"},
      {"Iris Thunder", "avatar_5"},
      {"Max Pocket", "avatar_6"},
      {"Nora Turkey", "avatar_8"},
      {"Fitz Kingpin", "avatar_3"},
      {"Zoe Headpin", "avatar_4"},
      {"Uwe Release", "avatar_7"},
      {"Vera Double", "avatar_2"},
      {"Bruno Bedpost", "avatar_6"},
      {"Dora Dart", "avatar_5"},
      {"Kurt Carry", "avatar_3"},
      {"Mira Messenger", "avatar_8"},
      {"Otto Anchorman", "avatar_7"}}},
    {4,
     {{"Finn Foghorn", "avatar_3"},
      {"Mona Tide", "avatar_4"},
      {"Olaf Buoy", "avatar_7"},
      {"Runa Ripple", "avatar_5"},
      {"Theo Anchor", "avatar_6"},
      {"Yara Pearl", "avatar_8"},
      {"Bo Driftwood", "avatar_3"},
      {"Lotte Lantern", "avatar_2"},
      {"Gil Harbour", "avatar_7"},
      {"Hedda Heron", "avatar_5"},
      {"Jasper Jetty", "avatar_6"},
      {"Nils Nettle", "avatar_3"},
      {"Sanna Seagull", "avatar_8"}}},
    {5,
     {{"Emil Earlybird", "avatar_6"},
      {"Greta Gate", "avatar_5"},
      {"Ivo Rooftop", "avatar_3"},
      {"Kaya Kiosk", "avatar_4"},
      {"Luis Lamplight", "avatar_7"},
      {"Mila Matinee", "avatar_2"},
      {"Pepe Pavement", "avatar_6"},
      {"Suri Skyline", "avatar_8"},
      {"Cass Crosstown", "avatar_5"},
      {"Dario Doorman", "avatar_3"},
      {"Fay Fountain", "avatar_2"},
      {"Nico Nightbus", "avatar_6"},
      {"Tess Tramline", "avatar_4"}}},
    {6,
     {{"Alba Agave", "avatar_8"},
      {"Cody Cactus", "avatar_3"},
      {"Dina Dune", "avatar_5"},
      {"Gus Gravel", "avatar_7"},
      {"Juno Juniper", "avatar_2"},
      {"Nilo Noon", "avatar_6"},
      {"Rita Redrock", "avatar_4"},
      {"Zeno Zephyr", "avatar_7"},
      {"Boone Boulder", "avatar_3"},
      {"Esme Ember", "avatar_2"},
      {"Koa Canyon", "avatar_6"},
      {"Marlo Mesa", "avatar_7"},
      {"Sage Sandoval", "avatar_5"}}},
};

/// Bowls about that score, now and then.
ScriptedBowler::Style MannerFor(int score) {
    using Engine::Lerp;
    const float skill = Engine::Clamp01((float(score) - 25) / 45);
    return {.LeastPull = Lerp(0.62f, 0.72f, skill),
            .MostPull = Lerp(0.88f, 0.8f, skill),
            .Carelessness = Lerp(0.03f, 0.004f, skill),
            .Haste = Lerp(1.2f, 0.85f, skill)};
}

/// Whom a new player meets first, and is to beat.
const Person Newcomer{"Newcomer", "avatar_1"};
constexpr int MostOfNewcomer = 12;
constexpr ScriptedBowler::Style MannerOfNewcomer{
    .LeastPull = 0.5f, .MostPull = 0.7f, .Carelessness = 0.3f, .Aside = 0.35f};

constexpr float Step = 0.02f;    // of the physics: one recorded frame each

struct Inbox : Object {
    Ref<BaseMessage> Message;
    template <class T>
    void Take(const Ref<T>& message) {
        Message = message;
    }
};

class Bowler {
public:
    Bowler(std::uint16_t port, unsigned seed, const ScriptedBowler::Style& manner) : _random(seed), _manner(manner) {
        Client::ResourceSystem::Initialize();
        SceneObject::Create("Schedule")->Add<Misc::Synchronization::MirrenSchedule>();
        _network->Connect("ws://127.0.0.1:" + std::to_string(port) + "/ws", "0.0.0", "bowler " + std::to_string(seed),
                          "");
        _player->PlayerId.Set(*Wait<AuthMessageResponse>()->Player->PlayerId);

        const auto configs = Make<Client::ConfigSystem>();
        bool isReady = false;
        configs->OnConfigSystemInited.Attach(Bind([&] { isReady = true; }));
        configs->Init(_network);
        RunUntil([&] { return isReady; });
        ConfigLocator::ProvideConfig(configs);
        _templates->Setup();
    }

    const Text& Id() const { return _player->PlayerId.Value(); }

    void PlayIn(std::int32_t roomId) {
        const auto room = ConfigLocator::GetTypedConfig<Configs::RoomsConfig>()->GetRoomData(roomId);
        auto rating = Make<CheatRatingRequest>();
        rating->AddRating = room->EnterRating + std::uniform_int_distribution(5, 60)(_random);
        Ask<CheatRatingResponse>(rating);
        auto silver = Make<CheatSilverRequest>();
        silver->AddSilver = room->BuyInSilver;
        Ask<CheatSilverResponse>(silver);

        auto start = Make<StartMatchRequest>();
        start->RoomID = roomId;
        Ask<StartMatchResponse>(start);
        _match->Setup(Ask<MatchSyncResponse>(Make<MatchSyncRequest>()));
        LoadLane(*room);
        BuildScreen(*room);
        PrepareTurns(*room);
        while (!_match->IsMatchCompleted()) {
            const auto next = _match->GetNextThrowData();
            _match->AddPlayerTurn(next->PlayerID == _player->PlayerId.Value() ? Throw(*next) : Watch(*next));
        }
        Wait<MatchCompleted>();
        _network->Disconnect();
        RunUntil([&] { return !_network->IsConected(); });
    }

private:
    template <class Condition>
    void RunUntil(Condition isMet) {
        for (int i = 0; !isMet(); ++i) {
            if (i == 100'000) throw Engine::Error("the server does not answer");
            std::this_thread::sleep_for(std::chrono::microseconds(100));
            _game.RunFrame(0.0001f);
        }
    }
    template <class Message>
    Ref<Message> Wait() {
        const auto inbox = Make<Inbox>();
        const auto take = Bind<&Inbox::Take<Message>>(inbox);
        _network->RegisterHandler(take);
        RunUntil([&] { return bool(inbox->Message); });
        _network->UnRegisterHandler(take);
        return inbox->Message.As<Message>();
    }
    template <class Response>
    Ref<Response> Ask(const Ref<BaseMessage>& request) {
        _network->Send(request);
        const auto answer = Wait<Response>();
        if (answer->Error) throw Engine::Error(answer->Error->Message.OrEmpty());
        return answer;
    }

    void LoadLane(const Configs::RoomGame& room) {
        Scenes::Load(::Game::Constants::GAME_SCENE_NAME);
        _game.RunUntil([] { return static_cast<bool>(Scenes::FindFirst<ObjectHolder>()); }, 1);
        _scene = Scenes::FindFirst<ObjectHolder>();
        _scene->PinHolder->SpawnPins(Shared::Messages::Constants::PIN_COUNT);
        _scene->PinHolder->SetMass(GameParameters::Default()->PinMass * room.PinWeightMultiplier);
        _scene->TrackFriction->Setup();
        _scene->TrackFriction->IsTracked = true;
    }

    void BuildScreen(const Configs::RoomGame& room) {
        const auto stats = ConfigLocator::GetTypedConfig<Configs::StatConversionConfig>();
        const auto& own = *OwnSheet().PlayerRpgCharacteristics;
        _player->PlayerIngameModel.Speed.Set(
            Kesh::Match::StatsConversionHelper::SpeedStatToSpeed(static_cast<std::int32_t>(own.Speed), *stats));
        const auto none = [] { return 0; };
        _effects = Make<ExtraEffectHelper>(ExtraEffectHelper::PlayerStats{[](auto&) { return 0; }, none, none}, stats);

        Screen::SetSize(1080, 1920);
        const Ref<SceneObject> screen = SceneObject::Create("Screen");
        screen->Add<Canvas>();
        screen->Add<CanvasScaler>();
        _bowler = screen->Add<ScriptedBowler>();
        _bowler->Chance = _random;
        _bowler->Manner = _manner;
        _slingshot = SlingshotContent::BuildOnScreen(*screen);
        _menu = BuildBallSelectMenu(*screen);
        _rack->Init(_player, _scene->Ball.Lock());
        _rack->Setup(_menu, _templates, _slingshot, _effects, room.PowerToBallMass);
    }

    void PrepareTurns(const Configs::RoomGame& room) {
        TurnParts parts;
        parts.ObjectHolder = _scene;
        parts.PlayerData = _player;
        parts.Slingshot = _slingshot;
        parts.BallSelectMenu = _menu;
        parts.MatchData = OwnSheet().MatchData;
        parts.PhysicSubject = Make<Gameplay::PhysicSubject>();
        parts.StateContext = Make<TurnContext>();
        parts.BallSelectModule = _rack;
        parts.EffectHelper = _effects;
        ConnectSlingshot(parts);
        _fame->Init(ConfigLocator::GetTypedConfig<Configs::FamePointsConfig>(),
                    ConfigLocator::GetTypedConfig<Configs::RoomsConfig>()->GetRoomData(room.RoomId),
                    static_cast<float>(OwnSheet().PlayerData->Charisma), parts.StateContext);
        _events = Make<Gameplay::GameplayEventSystem>(Make<FameContext>(parts, _fame));
        _events->AddSubject(parts.PhysicSubject);
        _turn = Make<TurnStateMachine>(std::move(parts));
        _turn->OnThrowEnded.Attach(Bind([this] {
            _recorder->SetThrowInfo(_rack->GetLastSelectedBall()->BallTemplateId);
            _recorder->SetPerfectThrow(_slingshot->ThrowStatus().Get() == Core::SlingshotThrowStatus::Perfect);
            _recorder->Throw();
        }));
        _turn->OnTurnEnded.Attach(Bind([this] { _hasEnded = true; }));
        _objects->SetupReplayRecorder(_scene);
        _recorder = Make<Replayer::ReplayRecorder>(_player->PlayerId.Value(), _objects);
    }

    const MatchMetaData& OwnSheet() const { return *_match->GetPlayerMatchData(_player->PlayerId.Value())->MetaData; }

    void Run(float seconds) {
        for (float passed = 0; passed < seconds && !_hasEnded; passed += Step) {
            _turn->Execute(Step);
            _game.RunFrame(Step);
            _recorder->Update(Step);
            _events->Update();
        }
    }

    Ref<ReplayTurnData> Throw(const PlayerFrameData& next) {
        _hasEnded = false;
        const auto& context = _turn->Parts.StateContext;
        context->CurrentFrame = next.Frame;
        context->CurrentThrow = next.Throw;
        context->PinLayout = next.PinLayout;
        context->FamePoints = 0;
        _fame->OnThrowStart();
        _recorder->SetTurnInfo(static_cast<std::uint8_t>(next.Frame), static_cast<std::uint8_t>(next.Throw));
        _recorder->SetPinLayout(next.PinLayout);
        Replayer::ReplayCommandProvider commands;
        commands.AddSender(_slingshot);
        commands.AddSender(_turn->Parts.PhysicSubject);
        commands.AddSender(_rack->ReplayCommandSender());
        commands.AddSender(_effects);
        commands.AddReceiver(_recorder);

        auto balls = OfferedBalls();
        _effects->Prepare(balls);
        _rack->SetupBallForThrow(balls, true);
        _slingshot->SwitchBallSetupControlsForPlayerTurn(true);
        _scene->GameAnimationController->OnStartTurn(true);
        _turn->SwitchState(TurnState::Init, true);
        _recorder->Record();
        _turn->SwitchState(TurnState::Throw);
        _bowler->Throw(_turn);
        Run(60);

        const auto turn = _recorder->GetReplayData();
        turn->FamePoints = EarnedWith(*turn);
        turn->SerializeInternals(*NetworkLayer::SerializerInstance());
        _turn->SwitchState(TurnState::Exit);
        _effects->Clear();
        // The recorder fills the same object again.
        return NetworkLayer::SerializerInstance()->Decompress<ReplayTurnData>(
            std::span<const std::uint8_t>(NetworkLayer::SerializerInstance()->Compress(turn)));
    }
    /// The result counts as well; the match itself knows it only once the turn has been sent.
    std::int32_t EarnedWith(const ReplayTurnData& turn) {
        _sheet->SetThrowPinsUpAndProceedGame(_scene->PinHolder->GetPinsUpIndices(), _sheet->GetLastThrow()->ThrowIndex,
                                             turn.IsPerfectThrow, turn.BallId, turn.PinLayout);
        _fame->FinalizeFamePoints(_sheet->Frames[turn.Frame - 1].Info().GetThrowResult(turn.Throw));
        return _turn->Parts.StateContext->FamePoints;
    }
    std::vector<Ref<BallSelectMenu::MatchBallState>> OfferedBalls() const {
        const Text& own = _player->PlayerId.Value();
        const auto& rack = OwnSheet().PlayerData->Rackspot->BallsState;
        std::vector<Ref<BallSelectMenu::MatchBallState>> balls;
        for (const Text& id : _match->GetBallsForThrow(own, own))
            for (const auto& ball : rack)
                if (ball->BallTemplateId == id) balls.push_back(ball);
        return balls;
    }

    /// The opponent's sheet is complete already: it is enough to say that the turn is over.
    Ref<ReplayTurnData> Watch(const PlayerFrameData& next) {
        auto turn = Make<ReplayTurnData>(next.PlayerID);
        turn->SetTurnInfo(static_cast<std::uint8_t>(next.Frame), static_cast<std::uint8_t>(next.Throw));
        return turn;
    }

    std::mt19937 _random;
    ScriptedBowler::Style _manner;
    Engine::Runtime _game;
    Ref<NetworkLayer> _network = Make<NetworkLayer>();
    Ref<Client::PlayerData> _player = Make<Client::PlayerData>();
    Ref<ClientMatchModule> _match = Make<ClientMatchModule>(_network, _player);
    Ref<Client::EntityTemplatesHolder> _templates = Make<Client::EntityTemplatesHolder>();
    Ref<ObjectHolder> _scene;
    Ref<BallSelectModule> _rack = Make<BallSelectModule>();
    Ref<ExtraEffectHelper> _effects;
    Ref<SlingshotModule> _slingshot;
    Ref<BallSelectMenu> _menu;
    Ref<TurnStateMachine> _turn;
    Ref<ScriptedBowler> _bowler;
    Ref<Replayer::ReplayObjectProvider> _objects = Make<Replayer::ReplayObjectProvider>();
    Ref<Replayer::ReplayRecorder> _recorder;
    Ref<MatchData> _sheet = MatchData::Create();
    Ref<FamepointsModule> _fame = Make<FamepointsModule>();
    Ref<Gameplay::GameplayEventSystem> _events;
    bool _hasEnded = false;
};

/// Has a server of its own, and bowls matches there.
class Recorder {
public:
    explicit Recorder(const fs::path& data) : _data(data) {}

    Ref<RecordedReplay> Bowl(std::int32_t room, const ScriptedBowler::Style& manner) {
        Bowler bowler(_server.Port(), _seed++, manner);
        bowler.PlayIn(room);
        for (const auto& file : fs::directory_iterator(_data / "server" / "recorded_matches"))
            if (file.path().filename().string().find(*bowler.Id()) != std::string::npos)
                return Server::ReadRecord<RecordedReplay>(file.path());
        throw Engine::Error("the server has not kept the match");
    }
    void Dress(RecordedReplay& match, const Person& person) const {
        match.MatchData->MetaData->PlayerData->Nick = person.Nick;
        match.MatchData->MetaData->PlayerData->Avatar = person.Avatar;
        DressForRoom(_wardrobe, match);
    }
    const Configs::ReplayGameOptions& Options() const { return _wardrobe.Get<Configs::ReplayGameOptions>(); }

private:
    fs::path _data;
    Server::GameServer _server{
        {.Port = 0, .DataFolder = _data / "server", .ContentFolder = Engine::ContentFolder(), .HasDevelopers = true}};
    Server::World _wardrobe{Engine::ContentFolder(), _data / "wardrobe"};
    unsigned _seed = 0;
};

void RecordLesson(Recorder& recorder) {
    for (;;) {    // takes many tries
        const auto match = recorder.Bowl(1, MannerOfNewcomer);
        if (match->MatchData->MetaData->Score > MostOfNewcomer) continue;
        recorder.Dress(*match, Newcomer);
        Server::WriteRecord(Engine::ContentPath("Replays/TutorialSecondStage/Slingshot.bytes"), match);
        return;
    }
}

/// The place of the band of scores that the match ended in, or none.
std::optional<std::size_t> BandOf(const List<Ref<Configs::ScoreSegment>>& bands, const RecordedReplay& match) {
    const int score = match.MatchData->MetaData->Score;
    const auto holds = [&](const auto& band) { return band->MinValue <= score && score <= band->MaxValue; };
    const auto found = std::ranges::find_if(bands, holds);
    if (found == bands.end()) return {};
    return static_cast<std::size_t>(found - bands.begin());
}

void RecordRoom(Recorder& recorder, std::int32_t room, bool isAnew) {
    const auto& bands = recorder.Options().ScoreSegments;
    std::set<std::size_t> open;    // where nobody is
    for (std::size_t band = 0; band < bands.Count(); ++band) open.insert(band);
    std::vector<fs::path> earlier;
    const auto dress = [&](const Ref<RecordedReplay>& match, std::size_t band) -> const Person& {
        const Person& person = People.at(room)[band % People.at(room).size()];
        recorder.Dress(*match, person);
        return person;
    };
    const fs::path folder = fs::path(Engine::ContentPath("server")) / "recorded_matches";
    fs::create_directories(folder);
    for (const auto& file : fs::directory_iterator(folder)) {
        if (!file.path().filename().string().starts_with(Join(room, "_"))) continue;
        earlier.push_back(file.path());
        const auto match = Server::ReadRecord<RecordedReplay>(file.path());
        const auto band = BandOf(bands, *match);
        if (!band || isAnew) continue;
        open.erase(*band);
        dress(match, *band);
        Server::WriteRecord(file.path(), match);
    }

    constexpr int MostTries = 1000;
    std::vector<Ref<RecordedReplay>> matches;
    for (int tries = 0; !open.empty() && tries < MostTries; ++tries) {
        const auto& aim = *bands[*std::next(open.begin(), tries % std::ssize(open))];
        const auto match = recorder.Bowl(room, MannerFor((aim.MinValue + aim.MaxValue) / 2));
        const auto band = BandOf(bands, *match);
        if (!band || open.erase(*band) == 0) continue;
        const Person& person = dress(match, *band);
        matches.push_back(match);
        std::printf("room %d: %s with %d points\n", room, person.Nick, match->MatchData->MetaData->Score);
        std::fflush(stdout);
    }
    for (const std::size_t band : open)
        std::printf("room %d: nobody bowls %d to %d points\n", room, bands[band]->MinValue, bands[band]->MaxValue);

    if (isAnew) std::ranges::for_each(earlier, [](const fs::path& file) { fs::remove(file); });
    for (const auto& match : matches)
        Server::WriteRecord(
            folder / Join(room, "_", match->MatchData->MetaData->PlayerData->PlayerId, "_", match->Id, ".replay"),
            match);
    std::fflush(stdout);
}

/// In a process of its own, so that all cores are at work.
template <class Work>
void Start(const Work& work) {
    if (fork() != 0) return;
    const fs::path data = fs::temp_directory_path() / Join("bowling-record-", getpid());
    Engine::MainThread::Adopt();
    Engine::SetTerminalLogKind(Engine::LogKind::Error);
    int result = 0;
    try {
        Engine::SetPersistentFolder(data / "phone");
        Recorder recorder(data);
        work(recorder);
    } catch (const std::exception& error) {
        LogError("record", error.what());
        result = 1;
    }
    fs::remove_all(data);
    std::_Exit(result);
}

}    // namespace

int main(int count, char** arguments) {
    std::vector<std::string> rooms(arguments + 1, arguments + count);
    const bool isAnew = std::erase(rooms, "anew") > 0;
    const auto isAsked = [&](int room) { return rooms.empty() || std::ranges::count(rooms, std::to_string(room)) > 0; };
    if (std::ranges::none_of(People, [&](const auto& room) { return isAsked(room.first); })) {
        std::puts("Bowls opponents for the scores where a room has none, or for all: record_matches [anew] [ROOM…]");
        return 2;
    }
    for (const auto& [room, people] : People)
        if (isAsked(room)) Start([&](Recorder& recorder) { RecordRoom(recorder, room, isAnew); });
    if (isAnew && rooms.empty()) Start(RecordLesson);
    int result = 0;
    for (int ended = 0; wait(&ended) > 0;) result |= ended;
    return result == 0 ? 0 : 1;
}
