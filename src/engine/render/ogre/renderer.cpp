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

#include "engine/core/log.h"
#include "engine/render/ogre/flat_painter.h"
#include "engine/render/ogre/mirror.h"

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
        options["FSAA"] = std::to_string(target.Smoothing > 1 ? target.Smoothing : 0);
        Window = Root->createRenderWindow("game", unsigned(target.Width), unsigned(target.Height), false, &options);
        Window->setAutoUpdated(false);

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
    void Draw(const Camera& camera, Ogre::RenderTarget& target, Ogre::Viewport& port) {
        Things->Show(camera, *Eye);
        port.setCamera(Eye);
        port.setDimensions(camera.Area.Min.X, 1 - camera.Area.Max.Y, camera.Area.Width(), camera.Area.Height());
        port.setVisibilityMask(camera.SeenLayers);
        const Color back = camera.Background;
        port.setBackgroundColour(Ogre::ColourValue(back.R, back.G, back.B, back.A));
        const auto clears = camera.Clears;
        port.setClearEveryFrame(clears != Camera::Clearing::Nothing,
                                clears == Camera::Clearing::Color ? Ogre::FBT_COLOUR | Ogre::FBT_DEPTH
                                                                  : unsigned(Ogre::FBT_DEPTH));
        target._updateViewport(&port, true);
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

void Renderer::DrawFrame(const PaintList& flat) {
    Impl& impl = *_impl;
    impl.Root->_fireFrameStarted();
    impl.Window->_beginUpdate();
    bool hasCleared = false;
    for (Camera* camera : Camera::All()) {
        if (camera->Target) {
            Render(*camera, *camera->Target);
            continue;
        }
        impl.Draw(*camera, *impl.Window, *impl.Port);
        hasCleared = true;
    }
    impl.Port->setDimensions(0, 0, 1, 1);
    if (!hasCleared) impl.Port->clear(Ogre::FBT_COLOUR | Ogre::FBT_DEPTH, Ogre::ColourValue::Black);
    impl.Painter->Paint(flat, *impl.Port);
    impl.Window->_endUpdate();
    impl.Window->swapBuffers();
    impl.Root->_fireFrameEnded();
    impl.Things->Forget();
}

void Renderer::Resize() { _impl->Window->windowMovedOrResized(); }

void Renderer::Render(Camera& camera, RenderTexture& texture) {
    Ogre::RenderTexture& target = _impl->TargetOf(texture);
    Ogre::Viewport& port = _impl->PortOf(target);
    target._beginUpdate();
    _impl->Draw(camera, target, port);
    target._endUpdate();
}

void Renderer::Copy(Picture& source, RenderTexture& texture, const Ref<Material>& material) {
    const Ref<Material> through = material ? material : Make<Material>("Unlit");
    through->SetMainTexture(&source);
    const Ogre::MaterialPtr made = _impl->Things->Materials().Get(through.Get());
    made->load();

    Ogre::RenderTexture& target = _impl->TargetOf(texture);
    Ogre::Viewport& port = _impl->PortOf(target);
    target._beginUpdate();
    port.setDimensions(0, 0, 1, 1);
    Ogre::RenderOperation operation;
    operation.operationType = Ogre::RenderOperation::OT_TRIANGLE_LIST;
    operation.vertexData = _impl->WholeTarget.Vertices.get();
    operation.indexData = _impl->WholeTarget.Parts[0].get();
    operation.useIndexes = true;
    _impl->Scene->manualRender(&operation, made->getTechnique(0)->getPass(0), &port, Ogre::Affine3::IDENTITY,
                               Ogre::Affine3::IDENTITY, Ogre::Matrix4::IDENTITY);
    target._endUpdate();
}

void Renderer::Read(RenderTexture& source, Picture& pixels) {
    if (source.Width != pixels.Width || source.Height != pixels.Height)
        throw std::logic_error("a picture of another size cannot take the pixels");
    pixels.Pixels.resize(std::size_t(pixels.Width) * pixels.Height);
    const Ogre::PixelBox box(pixels.Width, pixels.Height, 1, Ogre::PF_BYTE_RGBA, pixels.Pixels.data());
    _impl->TargetOf(source).copyContentsToMemory(Ogre::Box(0, 0, pixels.Width, pixels.Height), box);
    ++pixels.Version;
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
