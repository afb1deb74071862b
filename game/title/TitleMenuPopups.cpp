#include "game/title/TitleMenuPopups.h"

#include "game/core/DownloadManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/SaveDataManager.h"
#include "game/platform/SystemUtility.h"
#include "game/title/Title2Scene.h"

namespace solvane {
namespace {

std::string TitleLines(std::initializer_list<const char*> keys) {
    std::string lines;
    for (const char* key : keys)
        lines += (lines.empty() ? "" : "\n") + TitleText(key);
    return lines;
}

const WindowButtonParameter deleteButton = {
    ._tableName = "Title", ._key = "BUTTON_DATADELET", ._cueName = "se_sys_menu_choose_01"};

}

void TitleQuestionPopup::OnCreate() {
    _okButton->AddClickEvent({this, [this] { Answer(okEvent_); }});
    for (auto& button : {_canselButton, _backgroundButton})
        button->AddClickEvent({this, [this] { Answer(canselEvent_); }});
}

void TitleQuestionPopup::Answer(Callback<> answer) {
    if (IsOpening() || IsClosing()) return;
    answer();
    Close();
}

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
    SetControllerData(KeyGuideType::None, FullClassName(*this));
    SetOkCancel(_okButton, _canselButton);
    _controllerData->SetFinished();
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
    Show("DATADELETE_TITLE", TitleText("DATADELETE_BODY"), TitleText("DATADELETE_WARNING"), deleteButton);
}

void UserDataDeleteFinalConfirmationPopup2::Initialize(const WindowInitDataBase&) {
    const auto& user = GameDataAccessor::instance()->system->user;
    std::string id = fmt::format("{:012}", user.player_id);
    for (size_t group : {9, 6, 3})
        id.insert(group, " ");
    Show("DATADELETEFINAL_TITLE",
         fmt::format("{}\n\n{}\n{}\n\n{}", TitleText("DATALINKCHECK_BODY_1"), id, user.user_name,
                     TitleText("DATALINKCHECK_BODY_2")),
         TitleLines({"DATADELETEFINAL_WARNING", "DATADELETE_WARNING"}),
         {._tableName = "Title", ._key = "BUTTON_DATADELET"});
}

void DataRestoringPopup::Initialize(const WindowInitDataBase&) {
    _label1->text = TitleText("DATARESTORING_TITLE");
    _label2->text = TitleText("DATARESTORING_BODY");
}

void DataRestoringPopup::FinishOpen() {
    WindowBase::FinishOpen();
    ClearChase().Forget();
}

Task<> DataRestoringPopup::ClearChase() {
    // First of all, so that an interrupted recovery leads to a new download too.
    VersionParameter& version = GameDataAccessor::instance()->system->version;
    version.resource_version = version.tutorial_resource_version = 0;
    SaveDataManager::instance()->Save();
    co_await DownloadManager::instance()->DeleteDownloadResource();
    Close();
}

}
