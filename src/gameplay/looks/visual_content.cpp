#include "common/adjust_events.h"
#include "common/vocabulary.h"
#include "engine/ui/image.h"
#include "gameplay/hall/hall_plan.h"
#include "gameplay/looks/bowler_figures.h"
#include "gameplay/looks/visual_configs.h"

/// What the lists of looks hold: pictures below content/AssetBundles/Textures, halls and sounds.
namespace {

constexpr const char* Textures = "Assets/AssetBundles/Textures/";

std::string PathTo(const std::string& picture) { return Textures + picture + ".png"; }
Ref<Sprite> Load(const std::string& picture) { return Catalogue::Load<Sprite>(PathTo(picture)); }

std::string ToneNamed(const std::string& name) { return "Assets/AssetBundles/Data/Tones/" + name + ".asset"; }

Ref<VisualRoomsConfig> MakeRooms() {
    const auto rooms = Make<VisualRoomsConfig>();
    const Ref<AudioClip> music = Catalogue::Load<AudioClip>("Assets/sounds/room_music.ogg");
    // Sunset, plum and lagoon; moonlight, sunrise and canyon.
    const unsigned colors[] = {0xff6a48, 0x9261e5, 0x30c7f3, 0x4f7dff, 0xffb23c, 0xe8553a};
    int id = 0;
    for (const Gameplay::Hall::Style& style : Gameplay::Hall::Styles()) {
        VisualRoomData room;
        room.Color = Color::FromHex(colors[id]);
        room.ID = ++id;
        room.RoomMusic = music;
        room.MusicVolume = 0.6f;
        room.VisualSceneName = style.SceneName;
        room.HeaderVisualPath = PathTo("UI/Rooms/room_" + std::to_string(id));
        room.HeaderAsset = Make<Template>("RoomHeader", [path = room.HeaderVisualPath](SceneObject& header) {
            header.Add<Engine::Image>()->SetSource(Catalogue::Load<Sprite>(path));
        });
        rooms->VisualRoomDatas.push_back(room);
    }
    return rooms;
}

Ref<VisualItemsConfig> MakeItems() {
    const auto items = Make<VisualItemsConfig>();
    using enum PlayerStatTypes;
    items->ItemStatSetups = {{Accuracy, Load("UI/Stats/accuracy")},
                             {Speed, Load("UI/Stats/speed")},
                             {Loft, Load("UI/Stats/loft")},
                             {Stamina, Load("UI/Stats/luck")},
                             {Concentration, Load("UI/Stats/focus")}};
    items->BallStatSetups = {{BallStatTypes::Power, Load("UI/Stats/power")},
                             {BallStatTypes::Trajectory, Load("UI/Stats/trajectory")},
                             {BallStatTypes::Spin, Load("UI/Stats/spin")},
                             {BallStatTypes::Critical, Load("UI/Stats/critical")}};
    int rarity = -1;
    for (const char* name : {"beginner", "common", "rare", "epic"})
        items->ItemClassSetups.push_back({rarity++, {ToneNamed(name), ToneNamed(name), ToneNamed("cards")}});
    const std::pair<EntityType, const char*> kinds[] = {
        {EntityType::Ball, "ball"},       {EntityType::Gloves, "gloves"},       {EntityType::Shoes, "shoes"},
        {EntityType::Glasses, "glasses"}, {EntityType::Character, "character"}, {EntityType::Accessory, "accessory"},
        {EntityType::Workout, "workout"}};
    for (const auto& [type, name] : kinds)
        items->ItemTypeSetups.push_back({type, PathTo(std::string("UI/Arsenal/empty_") + name)});
    using Effect = VisualItemsConfig::ExtraEffectType;
    items->ExtraEffectSetups = {{Effect::Critical, Load("UI/Stats/critical")},
                                {Effect::Focus, Load("UI/Stats/focus")},
                                {Effect::Luck, Load("UI/Stats/luck")}};
    items->UpgradeProgressFillPath = ToneNamed("upgrade");
    return items;
}

Ref<VisualArsenalSectionConfig> MakeSections() {
    const auto sections = Make<VisualArsenalSectionConfig>();
    using enum VisualArsenalSectionConfig::ArsenalSectionType;
    using Game::Vocabulary::GetTitleForEntityType;
    using Type = Game::Vocabulary::EntityType;
    sections->Sections = {
        {BallPower, "Power balls", "Too heavy to be turned aside.\nThey strike though they miss the pocket a little."},
        {BallAccuracy, "Accurate balls",
         "Their line shows nearly the whole way.\nWho follows it hits what he aims at."},
        {BallSpinning, "Spinning balls",
         "They curve late, and strike best at an angle.\nSpin wins more followers, too."},
        {BallNewbiew, "First balls", "Everybody starts with them.\nGood enough for the first wins."},
        {Characters, GetTitleForEntityType(Type::Character), "Who throws for you.\nEach has a strength of his own."},
        {Glasses, GetTitleForEntityType(Type::Glasses), "They help to keep an eye on the aim."},
        {Gloves, GetTitleForEntityType(Type::Gloves), "A firm grip keeps the aim true."},
        {Shoes, GetTitleForEntityType(Type::Shoes), "Good soles make the run-up, and the ball, faster."},
        {Accessory, GetTitleForEntityType(Type::Accessory), "Some say that they bring luck."},
        {Workout, GetTitleForEntityType(Type::Workout), "Strong arms lift the ball further down the lane."},
    };
    return sections;
}

/// A coin that turns half round, in pictures side by side.
Ref<Picture> TurningCoin(const Ref<Picture>& coin) {
    constexpr int Pictures = 12, Side = 128;
    const auto paint = [coin](Picture& sheet) {
        const std::vector<std::uint32_t>& seen = coin->NeedPixels();
        sheet.Pixels.assign(std::size_t(sheet.Width) * Side, 0);
        for (int x = 0; x < sheet.Width; ++x) {
            constexpr float Edge = 0.14f;    // a coin has a thickness
            const float width = std::max(std::abs(std::cos(float(x / Side) / Pictures * 3.1416f)), Edge);
            const float aside = (float(x % Side) + 0.5f - Side / 2.0f) / width;
            if (std::abs(aside) >= Side / 2.0f) continue;
            const int from = int((aside / Side + 0.5f) * float(coin->Width));
            for (int y = 0; y < Side; ++y)
                sheet.Pixels[std::size_t(y) * sheet.Width + x] =
                    seen[std::size_t(y * coin->Height / Side) * coin->Width + from];
        }
    };
    const auto sheet = Make<Picture>(coin->Name + " turning", Pictures * Side, Side, paint);
    sheet->IsShrunkSmoothly = true;
    return sheet;
}

Ref<VisualItemFlowConfig> MakeFlows() {
    const auto flows = Make<VisualItemFlowConfig>();
    using enum VisualItemFlowConfig::FlowType;
    const std::pair<VisualItemFlowConfig::FlowType, const char*> kinds[] = {
        {Silver, "silver"}, {Gold, "gold"}, {Followers, "heart"}, {QuestPoint, "star"}, {Rating, "trophy"}};
    for (const auto& [type, sign] : kinds) {
        const bool isCoin = type == Silver || type == Gold;
        const Ref<Picture> picture = Engine::CutOut(Load(std::string("UI/Icons/") + sign));
        auto material = Make<Material>("Particles/Blended");
        material->SetMainTexture(isCoin ? TurningCoin(picture) : picture);
        flows->FlowData.push_back({type, material, isCoin, isCoin ? 3 : 1});
    }
    return flows;
}

Ref<VisualPlayerConfig> MakePlayers() {
    const auto players = Make<VisualPlayerConfig>();
    for (int face = 1; face <= 8; ++face) {
        const std::string id = "avatar_" + std::to_string(face);
        players->AvatarData.push_back({id, Load("Avatars/" + id)});
    }
    players->TutorialAvatarData = {{"tutorial_avatar_full_game_1", Load("Avatars/avatar_6")}};
    return players;
}

Ref<VisualCharacterConfig> MakeCharacters() {
    const auto characters = Make<VisualCharacterConfig>();
    for (const char* id : {"character_1", "character_2", "character_3"})
        characters->CharacterVisuals.push_back(
            {id, BowlerFigures::PathOf(id), BowlerFigures::MenuTable(), BowlerFigures::MatchTable()});
    return characters;
}

Ref<VIsualNewLeagueConfig> MakeLeagues() {
    const auto leagues = Make<VIsualNewLeagueConfig>();
    leagues->LeagueGlows = {Catalogue::Load<Picture>(PathTo("Leagues/league_glow"))};
    leagues->LeagueGlossMasks = {Catalogue::Load<Picture>(PathTo("Leagues/league_gloss"))};
    return leagues;
}

Ref<VisualHSVConfig> MakeShifts() {
    const auto shifts = Make<VisualHSVConfig>();
    using enum VisualHSVConfig::HSVButtonType;
    using Tower = VisualHSVConfig::HSVTowerType;
    // From a blue original; hues are shares of the circle.
    shifts->ButtonData = {{Red, {1, 0.39f, 0, 0}},
                          {Green, {1, -0.22f, 0, -0.1f}},
                          {Blue, {1, 0, 0, 0}},
                          {Violet, {1, 0.14f, 0, 0}},
                          {Grayscale, {1, 0, -1, -0.1f}}};
    shifts->TowerData = {{Tower::Blue, {1, 0, 0, 0}},
                         {Tower::Yellow, {1, -0.5f, 0.08f, 0.04f}},
                         {Tower::Purple, {1, 0.29f, 0.04f, -0.1f}}};
    return shifts;
}

Ref<VisualSponsorConfig> MakeSponsors() {
    const auto sponsors = Make<VisualSponsorConfig>();
    const char* names[] = {"The Last Straw", "Bun & Done", "Loud & Clear"};
    for (int i = 0; i < 3; ++i) {
        const std::string id = "sponsor_" + std::to_string(i + 1);
        sponsors->SponsorVisualDatas.push_back({id, names[i], Load("Sponsors/" + id)});
    }
    return sponsors;
}

Ref<VisualFameLevelConfig> MakeFame() {
    const auto fame = Make<VisualFameLevelConfig>();
    fame->LockedFameColor = Color::FromHex(0x6f7bb8);
    const struct {
        const char* Title;
        unsigned Color;
        std::vector<std::pair<const char*, const char*>> Steps;
    } levels[] = {{"Newcomer", 0xff9a4d, {{"step_0", "Warm-Up"}}},
                  {"Regular", 0xff5f98, {{"step_1", "First Fans"}, {"step_2", "Friday Night"}}},
                  {"Local Hero", 0x2fcdbd, {{"step_3", "Town Fair"}, {"step_4", "Radio Night"}}},
                  {"City Star", 0x5f8cff, {{"step_5", "Night Shift"}, {"step_6", "Front Page"}}},
                  {"Legend", 0xffb84d, {{"step_7", "World Tour"}, {"step_8", "Hall of Fame"}}}};
    int id = 0;
    for (const auto& level : levels) {
        FameLevelVisualData data;
        data.ID = id;
        data.Title = level.Title;
        data.Background = Load("UI/Fame/level_" + std::to_string(id++));
        data.Separator = Load("UI/Fame/separator");
        data.Bridge = Load("UI/Fame/bridge");
        data.FameColor = Color::FromHex(level.Color);
        for (const auto& [step, title] : level.Steps) data.FameStepVisualDatas.push_back({step, title, {}});
        fame->FameLevelVisualDatas.push_back(std::move(data));
    }
    fame->FinishFillerDecors = {{Load("UI/Icons/trophy"), nullptr, {{-28, -84, 0.62f, 0}}}};
    return fame;
}

/// Made when the game first asks for it: all these pictures are read then.
const struct RegisterLooks {
    RegisterLooks() {
        Catalogue::AddLoader<Game::LocalConfigHolder>([](const std::string& path) -> Ref<Game::LocalConfigHolder> {
            if (path != Game::LocalConfigHolder::DATA_PATH) return nullptr;
            const auto holder = Make<Game::LocalConfigHolder>();
            holder->VisualRoomsConfig = MakeRooms();
            holder->VisualItemsConfig = MakeItems();
            holder->VisualArsenalSectionConfig = MakeSections();
            holder->VisualItemFlowConfig = MakeFlows();
            holder->VisualPlayerConfig = MakePlayers();
            holder->VisualCharacterConfig = MakeCharacters();
            holder->VisualNewLeagueConfig = MakeLeagues();
            holder->VisualHSVConfig = MakeShifts();
            holder->VisualSponsorConfig = MakeSponsors();
            holder->VisualFameLevelConfig = MakeFame();
            holder->AdjustEventsConfig = Catalogue::Load<Game::AdjustEvents>(Game::AdjustEvents::DATA_PATH);
            return holder;
        });
    }
} Registered;

}    // namespace
