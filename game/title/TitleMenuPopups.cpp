/*
 * Fills the title menu's question pop-ups with text and carries out the deletion of downloaded
 * data. Each question's Initialize builds its texts and passes them to the shared Show, while
 * OnCreate ties the buttons to the answers. The questions themselves change nothing; acting on the
 * answer is left to whoever opened them. DataRestoringPopup is different: it asks nothing, starts
 * its work once it is open and closes itself.
 */
#include "game/title/TitleMenuPopups.h"

#include "game/core/DownloadManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/SaveDataManager.h"
#include "game/platform/SystemUtility.h"
#include "game/title/Title2Scene.h"

namespace solvane {

// The line break goes before each text except the first, so there is none at the end. Two keys
// with the texts A and B give "A\nB", and an empty list gives an empty string.
std::string TitleLines(std::initializer_list<const char*> keys) {
    std::string lines;
    for (const char* key : keys)
        lines += (lines.empty() ? "" : "\n") + TitleText(key);
    return lines;
}

void TitleQuestionPopup::OnCreate() {
    SetAnswer(_okButton, Choice::Ok);
    SetAnswer(_canselButton, Choice::Cancel);
    // A tap beside the window counts as Cancel, so it never confirms anything.
    SetAnswer(_backgroundButton, Choice::Cancel);
    SetAnswer(_otherButton, Choice::Other);
}

// The title comes as a key, but body and warning as finished texts, because some of them contain
// sizes or player data. Only the OK button varies; the cancel button is the same for all
// questions.
void TitleQuestionPopup::Show(const std::string& titleKey, std::string body, std::string warning,
                              const WindowButtonParameter& ok) {
    _titleLabel->text = TitleText(titleKey);
    _bodyLabel->text = std::move(body);
    _warningLabel->text = std::move(warning);
    InitializeButton(_okButton, ok);
    InitializeButton(_canselButton,
                     {._tableName = "Title", ._key = "CANSEL", ._cueName = "se_sys_menu_cancel"});
}

void TitleQuestionPopup::OnController() {
    SetControllerData(keyGuideType, FullClassName(*this));
    SetOkCancel(_okButton, _canselButton);
    // Bind runs after the usual OK and cancel assignment and before SetFinished, so a derived
    // pop-up can still change the controls here.
    Bind(*_controllerData);
    _controllerData->SetFinished();
}

// Pads the id to 12 digits and groups them from the right. 123456789 becomes "000123456789"; the
// spaces go in at positions 9, 6 and 3, which gives "000 123 456 789". The step is 4 rather than 3
// because each inserted space lengthens the string.
std::string TitleQuestionPopup::AboutPlayer(const char* before, int64_t id, const std::string& name,
                                            const char* after) {
    std::string digits = fmt::format("{:012}", id);
    for (int i = 0; i < 3; ++i)
        digits.insert(digits.size() - size_t(3 + 4 * i), " ");
    return fmt::format("{}\n\n{}\n{}\n\n{}", TitleText(before), digits, name, TitleText(after));
}

void LastQuestionPopup::Bind(ControllerData& data) {
    // Puts Decide on the cancel button, so pressing it out of habit doesn't confirm the last
    // question.
    data.SetUICommonButton(ControllerData::UICommonType::Decide, _canselButton);
}

void BatchDownloadPopup2::Initialize(const WindowInitDataBase&) {
    std::string size = SystemUtility::GetDataSizeString(DownloadManager::instance()->downloadBulkSize());
    Show("BATCHDOWNLOAD_TITLE",
         fmt::format("{}\n\n{} ({})", TitleText("BATCHDOWNLOAD_BODY"), TitleText("DOWNLOAD_SIZE"), size),
         TitleText("BATCHDOWNLOAD_WARNING"), {._tableName = "Title", ._key = "OK"});
}

void DataRecoveryPopup2::Initialize(const WindowInitDataBase&) {
    Show("DATARECOVERY_TITLE",
         TitleLines({"DATARECOVERY_BODY_1", "DATARECOVERY_BODY_2", "DATARECOVERY_BODY_3"}),
         TitleLines({"DATARECOVERY_WARNING_1", "BATCHDOWNLOAD_WARNING"}),
         {._tableName = "Title", ._key = "OK", ._cueName = "se_sys_menu_choose_01"});
}

void UserDataDeletePopup2::Initialize(const WindowInitDataBase&) {
    Show("DATADELETE_TITLE", TitleText("DATADELETE_BODY"), TitleText("DATADELETE_WARNING"),
         {._tableName = "Title", ._key = "BUTTON_NEXT", ._cueName = "se_sys_menu_choose_01"});
}

// Shows the id and name from the local save data, so that the player can see whose data is about
// to go.
void UserDataDeleteFinalConfirmationPopup2::Initialize(const WindowInitDataBase&) {
    const auto& user = GameDataAccessor::instance()->system->user;
    Show("DATADELETEFINAL_TITLE",
         AboutPlayer("DATALINKCHECK_BODY_1", user.player_id, user.user_name, "DATALINKCHECK_BODY_2"),
         TitleLines({"DATADELETEFINAL_WARNING", "DATADELETE_WARNING"}),
         {._tableName = "Title", ._key = "BUTTON_DATADELET"});
}

void DataRestoringPopup::Initialize(const WindowInitDataBase&) {
    _label1->text = TitleText("DATARESTORING_TITLE");
    _label2->text = TitleText("DATARESTORING_BODY");
}

void DataRestoringPopup::FinishOpen() {
    WindowBase::FinishOpen();
    // Started only after the window is open, and not awaited, since ClearChase closes the window
    // itself.
    ClearChase().Forget();
}

Task<> DataRestoringPopup::ClearChase() {
    // Reset the versions first, so that the data is downloaded again even if the player interrupts the
    // deletion.
    VersionParameter& version = GameDataAccessor::instance()->system->version;
    // With both at 0, Title2ResourceVersionState finds no held version, so it checks for a
    // download instead of forcing an exit.
    version.resource_version = version.tutorial_resource_version = 0;
    SaveDataManager::instance()->Save();
    auto clearing = DownloadManager::instance()->DeleteDownloadResource();
    co_await Until([clearing] { return clearing.IsDone(); });
    // Stored before Close, so that the result is ready for whoever waits for the window to close.
    failed_ = clearing.HasFailed();
    Close();
}

}
