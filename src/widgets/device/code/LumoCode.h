#pragma once

#include "engine/widget/ScriptMember.h"
#include "engine/widget/bases/Touch.h"

#include <QImage>

class CodeScanner;

// The base of the widgets that show their value as a code, and scan one at a tap. The picture comes from the service
// that the settings name; without one it is made here.
class LumoCode : public Touch
{
    STORED_CLASS(LumoCode, Touch)
public:
    const QString &getCodeValue() const { return m_strCodeValue; } // what the code says, which need not be its content

    void setContentString(const QString &text, bool changeFlag) override;
    void setRunmode() override;
    void initControl() override;
    void closeAtom() override;
    void drawItem() override;
    bool hitTestEnded(const plat::Fingers &touches) override;
    ScriptResult getProperty(int id, const CVarArrayX &args, VariantX &value) override;
    ScriptResult setProperty(int id, const CVarArrayX &args, const VariantX &value) override;
    ScriptResult action(int id, const CVarArrayX &args, VariantX &value) override;

protected:
    virtual QString getCodeUri(const QString &text, QSize size) const = 0; // "": there is no service
    virtual QString codeKind() const = 0;                                  // for plat::codeImage()
    virtual QStringList getMetadataType() const = 0;                       // the kinds that it scans
    virtual QImage getDefaultImage() const = 0;

private:
    void setDefaultValue();
    void changeValue(const QString &text);
    [[nodiscard]] bool saveFileImage(const QString &path) const;
    void onQRCode();
    void takeScan(const QString &text);

    ScriptResult get_LumoCodeProperty(int id, const CVarArrayX &args, VariantX &value);
    ScriptResult set_LumoCodeProperty(int id, const CVarArrayX &args, const VariantX &value);
    ScriptResult raw_LumoCodeAction(const CVarArrayX &args, VariantX &value);

    static const ScriptMember<LumoCode> s_members[];
    static const ScriptAction<LumoCode> s_actions[];
    QString m_strCodeValue = "";
    QImage m_codeImage;
    QSize m_codeSize;                // for which the code was made
    QString m_strKnownContent;       // tells when a record was loaded or cleared
    std::shared_ptr<void> m_request; // for the picture of the present value
    std::weak_ptr<CodeScanner> m_pScanner;
};
