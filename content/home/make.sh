#!/bin/sh
# Makes what the home and the login show from pictures of the game itself; needs ffmpeg. Run it in the
# checkout after
#     GALLERY=home-pictures ctest --test-dir build/test -R gallery
#     GALLERY=camera-film ctest --test-dir build/test -R gallery
#     GALLERY_SIZE=1280x960 GALLERY=login-pictures ctest --test-dir build/test -R gallery
#     GALLERY_SIZE=1280x960 GALLERY=gacha-pictures ctest --test-dir build/test -R gallery
#     GALLERY_SIZE=1280x960 GALLERY=gacha-film ctest --test-dir build/test -R gallery
set -e
from=build/gallery
# Pictures that fill the screen have the shape 4:3, so that no screen cuts people off at its sides.
tall=$from/1280x960
banners=content/Assets/2D/Texture/Banner
still=content/Assets/2D/Texture/Gacha/Still
login=content/Assets/2D/Texture/LoginBonusMenu
party=content/Assets/2D/Texture/PartyMenu
mkdir -p $banners/Event $banners/Common $still $login $party

# $1: source picture, $2: file to write, $3: filters of ffmpeg.
make() {
    ffmpeg -y -loglevel error -i "$1" -vf "$3" -pix_fmt rgb24 -pred mixed "$2"
}
middle="crop=iw:iw*9/16"
# $3: width, $4: height; faces are above the middle.
cut() {
    make "$1" "$2" "$middle,scale=$3:-1,crop=$3:$4:0:(ih-oh)*0.35"
}

for banner in 1 2 3 601 602; do
    cut $from/home-pictures-EventBanner_$banner.png $banners/Event/EventBanner_$banner.png 720 240
done
for banner in GachaBanner_1 Banner_Info_1 Banner_Help_1 Banner_Url_1; do
    cut $from/home-pictures-$banner.png $banners/Common/$banner.png 720 240
done
cut $tall/gacha-film-end.png $banners/Common/GachaBanner_4.png 720 240
for friend in 1 2 3 4; do
    cut $from/home-pictures-Birthday_$friend.png $banners/Common/Banner_Birthday_$friend.png 720 240
    cut $from/home-pictures-Birthday_$friend.png content/home/Birthday_$friend.png 960 480
done
make $tall/gacha-film-end.png $still/GachaTop_1002.png null
for style in 2001 3001 4001 Ticket Both Steps; do
    make $tall/gacha-pictures-GachaTop_$style.png $still/GachaTop_$style.png null
done
# The banners of tickets, the lesson, two strong ones, Mio and steps.
for banner in 2:Ticket 3:3001 5:Both 6:4001 7:Steps; do
    cut $tall/gacha-pictures-GachaTop_${banner#*:}.png $banners/Common/GachaBanner_${banner%:*}.png 720 240
done
for number in 02 03 04; do
    make $tall/login-pictures-LoginBonus_$number.png $login/LoginBonusMenu_Bg_$number.png null
done
# Somebody stands before these, so they are out of focus.
blur() {
    make $tall/login-pictures-$1.png "$2" "$middle,gblur=sigma=4"
}
blur LoginBonus_00 $login/LoginBonusMenu_Bg_00.png
blur PartyMenu $party/PartyMenu_Bg.png
ffmpeg -y -loglevel error -framerate 24 -i $from/film-%03d.png -c:v libx264 -crf 24 -pix_fmt yuv420p \
    -movflags +faststart content/Movie/GachaTop_1002.mp4
ffmpeg -y -loglevel error -framerate 24 -i $from/camera-%03d.png -vf scale=1280:720 -c:v libx264 -crf 24 \
    -pix_fmt yuv420p -movflags +faststart content/Movie/CameraStreet.mp4
