#include "OrvaneHost/DeckHost.h"

namespace Orvane {

DeckHost::DeckHost(const DeckHostConfiguration& configuration)
    : m_controller(std::make_shared<DeckController>(configuration))
{
    m_surface.show({m_controller.get()});
    setFocusProxy(m_surface.view());
    m_observation = m_controller->observe([this] { refresh(); });
}

DeckHost::~DeckHost() = default;

void DeckHost::resizeEvent(QResizeEvent*)
{
    refresh();
}

void DeckHost::refresh()
{
    m_surface.view()->setGeometry(rect());
}

}
