/*
 * Walks through an SVG document once and collects its paths in document order. `startElement`
 * pushes a `Style` for each `svg` and `g` it meets, `read` pops it at the end tag, and `addShape`
 * joins the innermost style with the path's own attributes. Hidden elements are skipped along with
 * their end tags, so pushes and pops stay in balance. `subpaths` works apart from the reader, on a
 * finished path.
 */
#include "VireruzuDaduRuvodu/SVG/SVG.h"

#include "VireruzuDaduRuvodu/SVG/Attributes.h"

#include <QXmlStreamReader>

namespace VireruzuDaduRuvodu::SVG {

namespace {

/// What an element hands down to those inside it.
struct Style {
    CGAffineTransform transform;
    std::optional<CGColor> fill = CGColor::hex(0x000000);
    bool evenOdd = false;
};

class Reader {
public:
    explicit Reader(const QString& text)
        : m_xml(text)
    {
        // Names are compared as written, prefix included, and a prefix that nothing declares is no
        // error.
        m_xml.setNamespaceProcessing(false);
    }

    std::optional<Picture> read()
    {
        while (!m_xml.atEnd()) {
            m_xml.readNext();
            if (m_xml.isStartElement())
                startElement(m_xml.qualifiedName());
            else if (m_xml.isEndElement() && holdsStyle(m_xml.qualifiedName()))
                m_stack.pop_back();
        }
        // An XML error discards the shapes read before it as well.
        return m_xml.hasError() ? std::nullopt : std::optional(m_picture);
    }

private:
    static bool holdsStyle(QStringView name) { return name == u"svg" || name == u"g"; }
    static bool hides(QStringView name)
    {
        return name == u"mask" || name == u"metadata" || name == u"defs" || name == u"clipPath";
    }

    void startElement(QStringView name)
    {
        if (hides(name))
            m_xml.skipCurrentElement();
        else if (name == u"svg")
            startDocument();
        else if (name == u"g")
            m_stack.push_back(ownStyle());
        else if (name == u"path")
            addShape();
    }

    void startDocument()
    {
        if (const auto box = numbers(attribute("viewBox").value_or("")); box.size() == 4)
            m_picture.viewBox = {box[0], box[1], box[2], box[3]};
        Style style = m_stack.back();
        // Of the element's own attributes the fill is taken; transform and fill rule come from
        // what surrounds it.
        style.fill = ownStyle().fill;
        m_stack.push_back(style);
    }

    void addShape()
    {
        const auto data = attribute("d");
        // A path left out leaves no gap: the shapes after it move up one place, which matters to
        // whoever finds them by index.
        if (const auto outline = data ? path(*data) : std::nullopt) {
            const Style style = ownStyle();
            m_picture.shapes.push_back({outline->transformed(style.transform), style.fill, style.evenOdd});
        }
    }

    Style ownStyle() const
    {
        Style style = m_stack.back();
        // The element's own transform acts first, then those around it.
        if (const auto list = attribute("transform"))
            style.transform = transform(*list).then(style.transform);
        // A value that `color` cannot read, such as "none" or a colour name, takes the inherited
        // fill away.
        if (const auto fill = attribute("fill"))
            style.fill = color(*fill);
        if (const auto rule = attribute("fill-rule"))
            style.evenOdd = *rule == "evenodd";
        return style;
    }

    std::optional<std::string> attribute(const char* name) const
    {
        for (const QXmlStreamAttribute& attribute : m_xml.attributes()) {
            if (attribute.qualifiedName() == QLatin1String(name))
                return attribute.value().toString().toStdString();
        }
        return {};
    }

    QXmlStreamReader m_xml;
    Picture m_picture;
    // The entry at the bottom holds the defaults and stays, so `back()` is valid outside of any
    // element too.
    std::vector<Style> m_stack{Style{}};
};

}

std::optional<Picture> Picture::parse(const QString& text)
{
    return Reader(text).read();
}

std::vector<CGPath> subpaths(const CGPath& path)
{
    std::vector<CGPath> parts;
    for (std::size_t i = 0; i < path.count(); ++i) {
        const auto [verb, points] = path.element(i);
        if (verb == CGPath::Verb::move)
            parts.emplace_back();
        // What comes before the first move has no part to go to. What follows a close without a
        // new move goes on in the same part.
        if (parts.empty())
            continue;
        switch (CGPath& part = parts.back(); verb) {
        case CGPath::Verb::move:
            part.moveTo(points[0]);
            break;
        case CGPath::Verb::line:
            part.lineTo(points[0]);
            break;
        case CGPath::Verb::quad:
            part.quadTo(points[0], points[1]);
            break;
        case CGPath::Verb::cubic:
            part.cubicTo(points[0], points[1], points[2]);
            break;
        case CGPath::Verb::close:
            part.close();
            break;
        }
    }
    return parts;
}

}
