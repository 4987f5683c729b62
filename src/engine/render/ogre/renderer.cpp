#include "engine/render/ogre/renderer.h"

#include <OgreHardwarePixelBuffer.h>
#include <OgreLogManager.h>
#include <OgreRenderSystem.h>
#include <OgreRenderTexture.h>
#include <OgreRenderWindow.h>
#include <OgreRoot.h>
#include <OgreSceneNode.h>
#include <OgreTechnique.h>
#include <OgreViewport.h>

#include <algorithm>
#include <cmath>
#include <unordered_map>

#include "engine/core/device_facts.h"
#include "engine/core/log.h"
#include "engine/render/ogre/flat_painter.h"
#include "engine/render/ogre/graphics_card.h"
#include "engine/render/ogre/mirror.h"
#include "engine/render/screen.h"
#include "engine/render/still_watch.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/time.h"

namespace Engine {

namespace {

/// OGRE speaks of every step it takes; only its troubles are of interest.
class TroubleListener : public Ogre::LogListener {
public:
    void messageLogged(const Ogre::String& message, Ogre::LogMessageLevel level, bool, const Ogre::String&,
                       bool&) override {
        if (level >= Ogre::LML_CRITICAL) LogWarning("picture", message);
    }
};

// Without a graphics card a large picture is drawn smaller and stretched: the same work for any screen.
constexpr float MostSoftwarePixels = 800'000;

/// While all of it moves, as many as the processors draw in time.
float MostMovingPixels() {
    constexpr float OfOne = 29'000, Least = 230'000;    // fewer would look like blocks
    return std::clamp(OfOne * float(Device().ProcessorCount), Least, MostSoftwarePixels);
}

/// What the last picture of the window was made of.
struct Shown {
    std::vector<Camera*> Cameras;
    std::vector<PaintList> Flat;
    std::vector<std::uint32_t> Versions;    // of the pictures in it

    Shown() = default;
    Shown(std::vector<Camera*> cameras, std::initializer_list<const PaintList*> flat) : Cameras(std::move(cameras)) {
        for (const PaintList* list : flat) {
            Flat.push_back(*list);
            for (const Ref<Picture>& source : list->Sources) Versions.push_back(source->Version);
        }
    }
    bool LooksLike(const Shown& other, float pixels) const {
        const auto isSame = [pixels](const PaintList& a, const PaintList& b) { return a.LooksLike(b, pixels); };
        return Cameras == other.Cameras && Versions == other.Versions && std::ranges::equal(Flat, other.Flat, isSame);
    }
};

}    // namespace

struct Renderer::Impl {
    // In building order; all goes in reverse.
    TroubleListener Listener;
    Ogre::LogManager Logs;
    std::unique_ptr<Ogre::Root> Root;
    Ogre::RenderWindow* Window = nullptr;
    Ogre::SceneManager* Scene = nullptr;
    Ogre::Camera* Eye = nullptr;    // looks for each of the game's cameras in turn
    Ogre::Viewport* Port = nullptr;
    std::unique_ptr<Mirror> Things;
    std::unique_ptr<FlatPainter> Painter;
    int Smoothing = 1;
    bool IsSoftware = false;
    struct Watched {
        StillWatch Still, Others;      // its layers
        Ref<RenderTexture> Picture;    // of the still ones
    };
    std::unordered_map<const Camera*, Watched> Watches;    // only when drawn in software
    Shown Last;
    double LastDrawn = 0;             // real seconds
    Ref<RenderTexture> Between[2];    // for image effects
    Ref<Material> SmoothEdges = Make<Material>("Effects/Edges");
    GpuMesh WholeTarget;    // a quad over all of it

    explicit Impl(const Target& target) {
        Ogre::Log* log = Logs.createLog("", true, false, true);
        log->addListener(&Listener);
        Root = std::make_unique<Ogre::Root>("", "", "");
        Root->loadPlugin(OGRE_PLUGIN_FOLDER "/RenderSystem_GL3Plus");
        Root->setRenderSystem(Root->getAvailableRenderers().front());
        Root->initialise(false);

        Ogre::NameValuePairList options;
        options["parentWindowHandle"] = target.NativeWindow;
        options["vsync"] = target.WaitsForDisplay ? "true" : "false";
        try {
            Window = Root->createRenderWindow("game", unsigned(target.Width), unsigned(target.Height), false, &options);
        } catch (const Ogre::Exception& error) {    // part of the plugin, which goes with Root
            throw Error("the game cannot draw here: " + error.getDescription());
        }
        Window->setAutoUpdated(false);
        ReadGraphicsCard(*Root->getRenderSystem()->getCapabilities());
        IsSoftware = IsDrawnInSoftware();
        if (!IsSoftware) Smoothing = target.Smoothing;    // samples would cost half of a frame

        Scene = Root->createSceneManager();
        Eye = Scene->createCamera("eye");
        Scene->getRootSceneNode()->createChildSceneNode()->attachObject(Eye);
        Port = Window->addViewport(Eye);
        Port->setOverlaysEnabled(false);
        Things = std::make_unique<Mirror>(*Scene);
        Painter = std::make_unique<FlatPainter>(*Scene, Things->Pictures());
        Mesh quad("whole target");
        AddPatch(quad, {-1, -1, 0}, {2, 0, 0}, {0, 2, 0});
        WholeTarget.Load(quad);
    }

    /// One camera's picture in a part of the target.
    void Draw(const Camera& camera, Ogre::RenderTarget& target, Ogre::Viewport& port, const Rect& area) {
        Things->Show(camera, *Eye);
        port.setCamera(Eye);
        Place(port, area);
        port.setVisibilityMask(camera.SeenLayers);
        const Color back = camera.Background;
        port.setBackgroundColour(Ogre::ColourValue(back.R, back.G, back.B, back.A));
        const auto clears = camera.Clears;
        port.setClearEveryFrame(clears != Camera::Clearing::Nothing, clears == Camera::Clearing::Color
                                                                         ? Ogre::FBT_COLOUR | Ogre::FBT_DEPTH
                                                                         : unsigned(Ogre::FBT_DEPTH));
        target._updateViewport(&port, true);
    }
    void DrawInto(RenderTexture& texture, const Camera& camera, const Rect& area) {
        Ogre::RenderTexture& target = TargetOf(texture);
        target._beginUpdate();
        Draw(camera, target, PortOf(target), area);
        target._endUpdate();
        target.swapBuffers();    // brings the samples together
    }

    /// So many pixels something may have moved by without being drawn anew. While nobody touches a calm picture, small
    /// steps wait for each other, but not long: what is slow then moves in a few pictures a second, and what is fast in
    /// most.
    float Patience(const std::vector<Camera*>& cameras, bool isTouched) const {
        constexpr float Least = 0.8f, Most = 12;
        constexpr double Seconds = 0.14;
        const bool mayWait = !isTouched && std::ranges::all_of(cameras, &Camera::IsCalm);
        return mayWait && Time::RealNow() - LastDrawn < Seconds ? Most : Least;
    }

    /// Says whether its picture has changed, and has those drawn that it needs.
    bool Prepare(Camera& camera, float patience) {
        if (!IsSoftware) {
            camera.BeforeDrawing.Raise(camera.SeenLayers);
            return true;
        }
        Watched& watched = Watches[&camera];
        watched.Still.Look(camera, camera.StillLayers);
        watched.Others.Look(camera, ~camera.StillLayers, patience);
        const StillWatch& still = watched.Still;
        if (still.IsToBeKept())
            camera.BeforeDrawing.Raise(camera.SeenLayers & camera.StillLayers);
        else if (!still.IsKept() && still.MovingFrames() % 2 == 0)    // what a floor mirrors may be a frame late
            camera.BeforeDrawing.Raise(camera.SeenLayers);
        return !still.IsKept() || still.IsToBeKept() || IsToBeRefined(still) || watched.Others.MovingFrames() > 0;
    }

    void DrawOnScreen(Camera& camera) {
        const bool isOverlay = camera.Clears != Camera::Clearing::Color;    // what is there must stay
        if (!isOverlay && IsSoftware && Watches[&camera].Still.IsKept()) return DrawOverStill(camera);
        // Only what cameras see is smoothed: the interface has smooth edges of its own.
        const std::vector<Ref<ImageEffect>> effects = EffectsOf(camera);
        if (effects.empty() && (isOverlay || (Smoothing <= 1 && ScaleFor(camera) == 1)))
            return Draw(camera, *Window, *Port, camera.Area);

        NeedBetween(camera);
        DrawInto(*Between[0], camera, Rect{{0, 0}, {1, 1}});
        Place(*Port, camera.Area);
        Port->clear(Ogre::FBT_DEPTH);
        Apply(effects, nullptr);
    }

    /// Once the picture has been kept for a moment it is worth more samples: thin lines are dotted without.
    static bool IsToBeRefined(const StillWatch& still) { return still.StillFrames() == 10; }

    void DrawOverStill(Camera& camera) {
        NeedBetween(camera);
        Watched& watched = Watches[&camera];
        Ref<RenderTexture>& still = watched.Picture;
        const int width = Between[0]->Width, height = Between[0]->Height;
        if (!still || still->Width != width || still->Height != height)
            still = Make<RenderTexture>("still", width, height, false);
        const bool isRefined = IsToBeRefined(watched.Still);
        if (watched.Still.IsToBeKept() || isRefined) {
            const int usual = std::exchange(Smoothing, isRefined ? 4 : Smoothing);
            NeedBetween(camera);
            DrawLayers(camera, camera.StillLayers, camera.Clears);
            Apply(EffectsOf(camera), still.Get());
            Smoothing = usual;
            NeedBetween(camera);
        }
        Graphics::Current().Copy(*still, Between[0].Get());
        DrawLayers(camera, ~camera.StillLayers, Camera::Clearing::Depth);
        Place(*Port, camera.Area);
        Port->clear(Ogre::FBT_DEPTH);
        Graphics::Current().Copy(*Between[0], nullptr);
        Ogre::RenderSystem& system = *Root->getRenderSystem();
        system.setScissorTest(true, PixelsOfBodies(camera));    // the still picture is smooth already
        Graphics::Current().Copy(*Between[0], nullptr, SmoothEdges);
        system.setScissorTest(false);
    }

    /// Some of what the camera sees, into the first of the pictures between.
    void DrawLayers(Camera& camera, std::uint32_t layers, Camera::Clearing clears) {
        const std::uint32_t all = std::exchange(camera.SeenLayers, camera.SeenLayers & layers);
        const Camera::Clearing usual = std::exchange(camera.Clears, clears);
        DrawInto(*Between[0], camera, Rect{{0, 0}, {1, 1}});
        camera.SeenLayers = all;
        camera.Clears = usual;
    }

    /// The part of the window, from its upper left corner, that the bodies take up which were drawn last. What one can
    /// see through has soft edges of its own.
    Ogre::Rect PixelsOfBodies(const Camera& camera) const {
        const Ogre::AxisAlignedBox& box = Scene->getVisibleObjectsBoundsInfo(Eye).receiverAabb;
        if (!box.isFinite()) return {};
        Rect seen{Screen::Size(), {}};
        for (const Ogre::Vector3& corner : box.getAllCorners()) {
            const Vector2 at = camera.WorldToScreenPoint({corner.x, corner.y, corner.z}).XY();
            seen = {{std::min(seen.Min.X, at.X), std::min(seen.Min.Y, at.Y)},
                    {std::max(seen.Max.X, at.X), std::max(seen.Max.Y, at.Y)}};
        }
        seen = seen.Intersection(camera.PixelArea());
        const auto top = float(Screen::Height());
        return {long(seen.Min.X), long(top - seen.Max.Y), long(seen.Max.X) + 1, long(top - seen.Min.Y) + 1};
    }

    static std::vector<Ref<ImageEffect>> EffectsOf(const Camera& camera) {
        std::vector<Ref<ImageEffect>> effects = camera.Host().FindAll<ImageEffect>();
        std::erase_if(effects, [](const Ref<ImageEffect>& effect) { return !effect->IsLive(); });
        return effects;
    }

    void Apply(const std::vector<Ref<ImageEffect>>& effects, RenderTexture* target) {
        std::size_t last = 0;
        if (IsSoftware) Graphics::Current().Copy(*Between[0], Between[++last].Get(), SmoothEdges);
        // Effects cost less before a small picture is stretched to the screen.
        const bool isStretched = !target && Port->getActualWidth() != Between[0]->Width;
        for (std::size_t i = 0; i < effects.size(); ++i, last = 1 - last) {
            const bool isLast = i + 1 == effects.size() && !isStretched;
            effects[i]->Apply(*Between[last], isLast ? target : Between[1 - last].Get());
        }
        if (effects.empty() || isStretched) Graphics::Current().Copy(*Between[last], target);
    }

    /// The camera draws into the first. The second takes copies: with a depth buffer it would be given the first one's,
    /// which has other samples, and stay black.
    void NeedBetween(const Camera& camera) {
        const Rect area = camera.PixelArea();
        const float scale = ScaleFor(camera);
        const int width = int(area.Width() * scale), height = int(area.Height() * scale);
        if (Between[0] && Between[0]->Width == width && Between[0]->Height == height &&
            Between[0]->Smoothing == Smoothing)
            return;
        Between[0] = Make<RenderTexture>("seen by a camera", width, height);
        Between[0]->Smoothing = Smoothing;
        Between[1] = Make<RenderTexture>("changed by an effect", width, height, false);
    }

    float ScaleFor(const Camera& camera) {
        if (!IsSoftware) return 1;
        constexpr int AtOnce = 4;    // a single step must not take the sharpness for a moment
        const Vector2 size = camera.PixelArea().Size();
        const bool isMoving = Watches[&camera].Still.MovingFrames() > AtOnce;
        const float most = isMoving ? MostMovingPixels() : MostSoftwarePixels;
        return std::min(std::sqrt(most / (size.X * size.Y)), 1.0f);
    }

    void DrawWindow(const std::vector<Camera*>& cameras, std::initializer_list<const PaintList*> flat) {
        Window->_beginUpdate();
        bool hasCleared = false;
        for (Camera* camera : cameras) {
            if (camera->Target) continue;
            DrawOnScreen(*camera);
            hasCleared = true;
        }
        Port->setDimensions(0, 0, 1, 1);
        if (!hasCleared) Port->clear(Ogre::FBT_COLOUR | Ogre::FBT_DEPTH, Ogre::ColourValue::Black);
        for (const PaintList* list : flat) Painter->Paint(*list, *Port);
        Window->_endUpdate();
        Window->swapBuffers();
    }

    static void Place(Ogre::Viewport& port, const Rect& area) {
        port.setDimensions(area.Min.X, 1 - area.Max.Y, area.Width(), area.Height());
    }

    Ogre::RenderTexture& TargetOf(RenderTexture& texture) {
        return *Things->Pictures().Get(&texture)->getBuffer()->getRenderTarget();
    }

    Ogre::Viewport& PortOf(Ogre::RenderTarget& target) {
        if (target.getNumViewports() > 0) return *target.getViewport(0);
        target.setAutoUpdated(false);
        Ogre::Viewport* port = target.addViewport(Eye);
        port->setOverlaysEnabled(false);
        return *port;
    }
};

Renderer::Renderer(const Target& target) {
    try {
        _impl = std::make_unique<Impl>(target);
    } catch (const Ogre::Exception& error) {
        throw Error("the game cannot draw here: " + error.getDescription());
    }
}

Renderer::~Renderer() = default;

void Renderer::DrawFrame(std::initializer_list<const PaintList*> flat, bool isTouched) {
    Impl& impl = *_impl;
    impl.Root->_fireFrameStarted();
    std::vector<Camera*> cameras = Camera::All();
    std::erase_if(impl.Watches,
                  [&](const auto& watched) { return std::ranges::find(cameras, watched.first) == cameras.end(); });
    if (std::ranges::any_of(flat, &PaintList::HidesWorld))
        std::erase_if(cameras, [](const Camera* camera) { return !camera->Target; });
    const float patience = impl.Patience(cameras, isTouched);
    bool hasMoved = !impl.IsSoftware;    // a graphics card draws all that there is
    for (Camera* camera : cameras) {
        if (!impl.Prepare(*camera, patience)) continue;
        if (camera->Target) Render(*camera, *camera->Target);
        hasMoved = true;
    }
    if (Shown now(cameras, flat); hasMoved || !now.LooksLike(impl.Last, patience)) {
        impl.DrawWindow(cameras, flat);
        impl.Things->Forget();
        impl.Last = std::move(now);
        impl.LastDrawn = Time::RealNow();
    }
    impl.Root->_fireFrameEnded();
    impl.Things->Pictures().LoadNextAhead();
}

bool Renderer::IsSoftware() const { return _impl->IsSoftware; }

void Renderer::Resize() {
    _impl->Window->windowMovedOrResized();
    DrawAnew();
}

void Renderer::DrawAnew() { _impl->Last = {}; }

void Renderer::Render(Camera& camera, RenderTexture& texture) {
    _impl->DrawInto(texture, camera, camera.Area);
    ++texture.Version;
}

void Renderer::Copy(Picture& source, RenderTexture* texture, const Ref<Material>& material) {
    static const Ref<Material> plain = Make<Material>("Effects/Copy"), stretched = Make<Material>("Effects/Stretch");
    Ogre::RenderTarget& target = texture ? static_cast<Ogre::RenderTarget&>(_impl->TargetOf(*texture)) : *_impl->Window;
    Ogre::Viewport& port = texture ? _impl->PortOf(target) : *_impl->Port;
    if (texture) port.setDimensions(0, 0, 1, 1);
    const bool isSameSize = port.getActualWidth() == source.Width && port.getActualHeight() == source.Height;
    if (texture && !material && isSameSize && texture->Smoothing <= 1) {    // in memory, without a look at each pixel
        GpuPictures& pictures = _impl->Things->Pictures();
        pictures.Get(texture)->getBuffer()->blit(pictures.Get(&source)->getBuffer());
        return;
    }
    const Ref<Material>& through = material ? material : isSameSize ? plain : stretched;
    through->SetMainTexture(&source);
    const Ogre::MaterialPtr made = _impl->Things->Materials().Get(through.Get());
    made->load();
    Ogre::Pass& pass = *made->getTechnique(0)->getPass(0);
    pass.setDepthCheckEnabled(false);
    pass.setDepthWriteEnabled(false);

    if (texture) target._beginUpdate();
    Ogre::RenderOperation operation;
    operation.operationType = Ogre::RenderOperation::OT_TRIANGLE_LIST;
    operation.vertexData = _impl->WholeTarget.Vertices.get();
    operation.indexData = _impl->WholeTarget.Parts[0].get();
    operation.useIndexes = true;
    _impl->Scene->manualRender(&operation, &pass, &port, Ogre::Affine3::IDENTITY, Ogre::Affine3::IDENTITY,
                               Ogre::Matrix4::IDENTITY);
    if (!texture) return;
    target._endUpdate();
    target.swapBuffers();
}

void Renderer::Read(RenderTexture& source, Picture& pixels) {
    if (source.Width != pixels.Width || source.Height != pixels.Height)
        throw std::logic_error("a picture of another size cannot take the pixels");
    pixels.Pixels.resize(std::size_t(pixels.Width) * pixels.Height);
    const Ogre::PixelBox box(pixels.Width, pixels.Height, 1, Ogre::PF_BYTE_RGBA, pixels.Pixels.data());
    _impl->TargetOf(source).copyContentsToMemory(Ogre::Box(0, 0, pixels.Width, pixels.Height), box);
    ++pixels.Version;
}

void Renderer::LoadAhead(std::vector<Ref<Picture>> pictures) {
    _impl->Things->Pictures().LoadAhead(std::move(pictures));
}

Ref<Picture> Renderer::CaptureScreen() {
    Ogre::RenderWindow& window = *_impl->Window;
    const int width = int(window.getWidth()), height = int(window.getHeight());
    auto picture = Make<Picture>("screen", width, height);
    picture->Pixels.resize(std::size_t(width) * height);
    const Ogre::PixelBox box(width, height, 1, Ogre::PF_BYTE_RGBA, picture->Pixels.data());
    window.copyContentsToMemory(Ogre::Box(0, 0, width, height), box);
    for (std::uint32_t& pixel : picture->Pixels) pixel |= 0xff000000;
    return picture;
}

}    // namespace Engine
