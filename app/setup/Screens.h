#pragma once

namespace app {

class AppContext;

// The user interface as the application sees it. The program hands it in; it has to outlive the context.
class Screens {
public:
    virtual ~Screens() = default;

    // As the last of the controllers: every member of the context exists, but no service is initialised yet.
    virtual void initialize(AppContext& context) = 0;
    // After the services are released. All members and all objects of the scene still exist.
    virtual void release() = 0;
};

}  // namespace app
