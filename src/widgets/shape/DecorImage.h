#pragma once

#include "engine/roles/LevelTile.h"
#include "engine/widget/AtomDrag.h"
#include "engine/widget/ScriptMember.h"
#include "engine/widget/bases/Look.h"
#include "foundation/io/PictureDownload.h"
#include "widgets/shape/DecorPicture.h"

#include <list>
#include <optional>

// A picture on a form, from its drawing resources, a file of the app or the web. It may move, show itself large at a tap,
// be dragged onto others, or be a tile of the meter for loudness.
class DecorImage : public Look, public LevelTile
{
    STORED_CLASS(DecorImage, Look)
public:
    void initControl() override;
    void closeAtom() override;
    void drawItem() override;
    bool hitTestEnded(const plat::Fingers &touches) override;
    ScriptResult getProperty(int id, const CVarArrayX &args, VariantX &value) override;
    ScriptResult setProperty(int id, const CVarArrayX &args, const VariantX &value) override;
    ScriptResult action(int id, const CVarArrayX &args, VariantX &value) override;
    bool isDropTarget() const override { return true; }
    plat::View *SubView() const override;

    void setImage(const QString &name); // shows a picture of the program in front of its own; a missing one: none

private:
    class Layers;

    DecorPicture &getImage(const DecorImgAttrib &attrib);
    bool isLevelTile() const;
    void draw(QPainter &painter, const QRectF &area);

    ScriptResult get_ImageProperty(int id, const CVarArrayX &args, VariantX &value);
    ScriptResult set_ImageProperty(int id, const CVarArrayX &args, const VariantX &value);
    ScriptResult set_DragProperty(int id, const CVarArrayX &args, const VariantX &value);
    void loadSource(const QString &source);
    void takeDownload(const QString &address, const QByteArray &bytes);
    void setSource(int key, const QString &path);

    static const ScriptMember<DecorImage> s_members[];
    static const ScriptAction<DecorImage> s_actions[];
    std::optional<DecorPicture> m_picture; // as it was last drawn
    QImage m_indicator;                    // of setImage()
    std::list<PictureDownload> m_downloads;
    AtomDrag m_drag{*this};
};
