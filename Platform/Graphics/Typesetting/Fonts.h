#pragma once

#include <QStringView>
#include <mutex>

typedef struct hb_blob_t hb_blob_t;
typedef struct hb_font_t hb_font_t;
typedef struct FT_LibraryRec_* FT_Library;
typedef struct FT_FaceRec_* FT_Face;

namespace Platform {

/// The files of one type family and the heights of its lines in parts of the font's size. Heights are the program's
/// own: boxes all over it are 1.2 to 1.3 times the size high, and a taller line would not fit them.
struct FontFamily {
    const char* folder; ///< null for a font of the desktop, whose file is a whole path
    const char* package; ///< what installs the files
    double ascent;
    double descent;
    double lineGap;
};

/// What a PostScript name stands for. The files are pinned, so that text looks and breaks the same on every machine.
/// A face lives as long as the program and serves all threads.
class FontFace {
public:
    constexpr FontFace(const char* name, const FontFamily& family, const char* file, int index = 0)
        : name(name)
        , family(family)
        , file(file)
        , index(index)
    {
    }

    const char* const name;
    const FontFamily& family;
    const char* const file;
    const int index; ///< among the faces of the file

    /// In units of the file: nothing is rounded to a size.
    hb_font_t* shaper() const;
    double unitsPerEm() const;
    /// One of HarfBuzz's `HB_OT_METRICS_TAG_…` in parts of the size.
    double metric(unsigned tag) const;
    /// For FreeType, which wants a face of its own for each thread.
    FT_Face open(FT_Library library) const;
    bool has(char32_t character) const;
    /// Whether its glyphs are pictures in colours of their own.
    bool isColored() const;

private:
    void load() const;

    mutable std::once_flag m_loaded;
    mutable hb_blob_t* m_data = nullptr;
    mutable hb_font_t* m_shaper = nullptr;
    mutable bool m_isColored = false;
};

/// The system face for an unknown name.
const FontFace& faceNamed(QStringView name);
/// Draws `character`, which may have marks behind it: `face` itself or the first that has what `face` lacks.
const FontFace& faceWith(QStringView character, const FontFace& face, bool usesDesktopFonts);

}
